#pragma once
// What else a ball can meet.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "games/physics_drawing/touch_ball/level.h"

namespace physics_drawing::touch_ball {

class TBBomb : public Component {
public:
    Ref<Object> particles;
    Sound explodes;
    void contactEnter(const Contact& contact) override;
    FIELDS(particles, explodes)
};

// Throws the ball back.
class TBBounce : public Component {
public:
    float magnitude = 2500;
    Sound bounces;
    void contactEnter(const Contact& contact) override;
    FIELDS(magnitude, bounces)
};

// Catches the ball and rises with it until it is tapped, or out of sight.
class TBBubble : public Component {
public:
    Sound bubbleIn, bubbleBurst;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    void pointerDown(const Pointer&) override { burst(); }
    FIELDS(bubbleIn, bubbleBurst)

private:
    void burst();

    Ref<class TBPlayerController> ball;
    float initialSize = 0;  // the ball's radius without it
};

// Works once, when the ball hits it.
class TBButtonLvl4 : public Component {
public:
    Picture offLook;  // how it looks when it is pressed
    Sound click;
    Ref<Object> target;
    Switch does = Switch::objDisappear;
    bool pressed = false;

    void started() override;
    void contactEnter(const Contact& contact) override;
    FIELDS(offLook, click, target, does)

private:
    void act();
};

class TBCannon : public Component {
public:
    Ref<Object> ball;  // the template of its shots
    Ref<Object> spawnPoint;
    float interval = 0.3f, power = 2;
    bool left = false, right = false;  // else they just fall
    Sound fires;

    void enabled() override;
    void frame() override;
    FIELDS(ball, spawnPoint, interval, power, left, right, fires)

private:
    void Shoot();
    float waited = 0;
};

class TBLaser : public Component {
public:
    Ref<Object> laser;  // the beam
    float onOffDelay = 1, startAfter = 1.5f;
    bool onOff = false;
    void started() override;
    FIELDS(laser, onOffDelay, startAfter, onOff)
};

// On the beam: nothing but the ball survives it, and that is spent.
class TBLaserCollision : public Component {
public:
    Sound hisses;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(hisses)
};

// Shows that a magnet has the ball.
class TBMagnetSpriteChange : public Component {
public:
    Picture onLook, offLook;
    void overlapEnter(const Overlap& overlap) override { show(overlap, onLook); }
    void overlapExit(const Overlap& overlap) override { show(overlap, offLook); }
    FIELDS(onLook, offLook)

private:
    void show(const Overlap& overlap, const Picture& picture);
};

// Two ends of one way. The ball leaves the other end as fast as it came, upwards as that end stands.
class TBTeleport : public Component {
public:
    Ref<Object> A, B;
    float disabledTime = 0.5f;  // or it would go straight back
    Sound goes;
    void send(Object& ball, const Object& from);
    FIELDS(A, B, disabledTime, goes)
};
class TBTeleportCollision : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

class TBFlipper : public Component {
public:
    Ref<Body> flipper;
    float power = 50;
    Sound flips;
    void pointerDown(const Pointer&) override;
    FIELDS(flipper, power, flips)
};

// What falls into the milk splashes.
class MilkSplash : public Component {
public:
    Ref<Object> splash;
    Sound plop;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(splash, plop)
};

// The border of the field. What leaves it is gone soon after.
class TBOutsideDestroy : public Component {
public:
    void overlapExit(const Overlap& overlap) override;
    FIELDS()
};

// An explosion pushes for a moment only.
class TBExplosionDestroy : public Component {
public:
    void started() override;
    FIELDS()
};

class TBDestroySelf : public Component {
public:
    float liftime = 5;
    void started() override;
    FIELDS(liftime)
};

}  // namespace physics_drawing::touch_ball
