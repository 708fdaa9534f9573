#pragma once
// What else arrows can hit, and what moves by itself.
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"

namespace physics_drawing::archer_rescue {

// Flies to and fro until an arrow brings it down.
class RTMBird : public Component {
public:
    Ref<Object> pos1, pos2;
    float speed = 2;
    Sound deadSound;

    void Damage();

    void physicsStep() override;
    FIELDS(pos1, pos2, speed, deadSound, Damage)

private:
    bool MoveRight = true, isDead = false;
};

// Stands in the way until an arrow makes it run.
class RTMSheep : public Component {
public:
    Ref<Object> Tutorial;  // shows where to hit it
    Sound soundSheep;
    float moveSpeed = 3;

    void Damage();

    void frame() override;
    FIELDS(Tutorial, soundSheep, moveSpeed, Damage)

private:
    bool hited = false;
};

// Bursts at a hard knock, and when it meets what is tagged "Player", which ends with it.
class RTMTNTBomb : public Component {
public:
    Sound soundExplosion;
    Ref<Object> ExplosionFX;

    void Damage();

    void contactEnter(const Contact& contact) override;
    FIELDS(soundExplosion, ExplosionFX, Damage)
};

// Grows, and pushes away what it reaches: the harder, the farther off it is.
class RTMExplosion2D : public Component {
public:
    float explosionTimer = 0;  // seconds until it goes off
    float explosionRate = 1;   // by which it grows in each step
    float explosionSize = 2;
    float explosionForce = 500;
    float explodeX = 2, explodeY = 2;

    void started() override;
    void frame() override;
    void physicsStep() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(explosionTimer, explosionRate, explosionSize, explosionForce, explodeX, explodeY)

private:
    Ref<CircleCollider> explosion_radius;
    float current_radius = 0;
    bool exploded = false;
};

class RTMWindMill : public Component {
public:
    bool DirectRight = true;
    float speed = 40;  // degrees a second

    void frame() override;
    FIELDS(DirectRight, speed)
};

// An arrow that touches it sets off another one, which costs nothing.
class RTMArrowHelper : public Component {
public:
    bool rotate = false;
    float speedRotate = 50;
    float fireForce = 850;
    Ref<Object> arrow;

    void Damage();

    void frame() override;
    FIELDS(rotate, speedRotate, fireForce, arrow, Damage)
};

// The bow goes to where an arrow has reached it.
class RTMArrowTeleport : public Component {
public:
    Sound soundTeleport;
    Ref<Object> effect;

    void Damage();
    FIELDS(soundTeleport, effect, Damage)
};

// Drifts, and comes in again from the right.
class RTMCloud : public Component {
public:
    float speedMin_ = 1, speedMax_ = 2;

    void started() override { speed = -randomFloat(speedMin_, speedMax_); }
    void frame() override;
    FIELDS(speedMin_, speedMax_)

private:
    float speed = 0;
};

}  // namespace physics_drawing::archer_rescue
