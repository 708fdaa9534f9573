#pragma once
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/world/routine.h"
#include "games/shooting/tank_battle/blocks.h"
#include "games/shooting/tank_battle/driving.h"

namespace shooting::tank_battle {

// Recoils first, and shoots at the end of that. The tank stands still meanwhile.
class BTB_TankCannonController : public Component {
public:
    Ref<Object> positionCanon;  // the muzzle
    Ref<Object> bullet;         // the template
    Ref<Object> effectShot;
    Sound shotSound;
    Ref<Object> bodyShot;                   // what recoils
    float fireRate = 0.25f;                 // seconds between shots, at least
    float shock = 0.5f, shockSpeed = 2.5f;  // how far it recoils, and how fast
    bool isShooting = false;                // held fire

    void Shot();
    void EnterShot() { isShooting = true; }
    void CancelShot() { isShooting = false; }

    void created() override;
    void enabled() override { isShooting = false; }
    void frame() override;
    FIELDS(positionCanon, bullet, effectShot, shotSound, bodyShot, fireRate, shock, shockSpeed, Shot,
           EnterShot, CancelShot)

private:
    Routine TankShot();
    void fire();

    Routine shot;
    double lastTimeShot = -1;
    float posBodyShot = 0;
    Ref<BTB_ControllerInput> controller;
};

class BTB_BulletController : public Component {
public:
    std::vector<BTB_TypeBlock> typeBlockCanDestroys;
    float speed = 2;
    Ref<Object> explosionTemplates;  // where it hits
    Sound hitSound, heldSound;       // the second where nothing breaks

    void IntialBullet(Object& owner);

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(typeBlockCanDestroys, speed, explosionTemplates, hitSound, heldSound)

private:
    bool fliesOver(Object& thing) const;
    void hit(Object& thing);
    void burst();
    void end() const;

    float currentSpeed = 0;
    Ref<Object> objectBelong;
};

// Breaks blocks by driving into them.
class BTB_TankDestrollerController : public Component {
public:
    std::vector<BTB_TypeBlock> typeBlockCanDestroys;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(typeBlockCanDestroys)
};

}  // namespace shooting::tank_battle
