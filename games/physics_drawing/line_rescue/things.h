#pragma once
// The hero of a level, and what threatens it.
#include "engine/draw/sprite.h"
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/events.h"
#include "engine/world/routine.h"

namespace physics_drawing::line_rescue {

class LineRescuePlayer : public Component {
public:
    bool isDie = false;
    Ref<Sprite> playerSpr, face;
    Ref<Body> mRigidboy;
    Vec2 initForce{0};
    Vec2 walkSpeed{0};  // given once
    bool canWalk = false;
    Picture hurt, happy;
    Sound cry;

    void AddForce() { mRigidboy->addForce(initForce); }
    void Walk() { mRigidboy->velocity = walkSpeed; }
    void Kill();
    void rejoice();
    FIELDS(isDie, playerSpr, face, mRigidboy, initForce, walkSpeed, canWalk, hurt, happy, cry)

private:
    Routine FlashSprite(Ref<Sprite> sprite, float time, float intervalTime);
};

// The level is lost while `failLevel` is true: a bomb that comes in sets it, the hero clears it.
class LineRescueFailTrigger : public Component {
public:
    bool failLevel = false;
    Ref<Object> burst;
    Sound bang, arrived;

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(failLevel, burst, bang, arrived)
};

// On whatever hurts.
class LineRescueKillPlayer : public Component {
public:
    void overlapEnter(const Overlap& overlap) override { meet(overlap.other); }
    void contactEnter(const Contact& contact) override { meet(contact.other); }
    FIELDS()

private:
    static void meet(Object& other);
};

// Flies straight on, whatever is in its way.
class LineRescueShooting : public Component {
public:
    Ref<Body> mRigidbody;
    Vec2 mVelocity{0};

    void frame() override {
        if (mRigidbody->type == BodyType::dynamic) mRigidbody->velocity = mVelocity;
    }
    FIELDS(mRigidbody, mVelocity)
};

class LineRescueAddForcing : public Component {
public:
    Vec2 mForce{0};
    Ref<Body> mRigidbody;

    void AddForce() { mRigidbody->addForce(mForce); }
    FIELDS(mForce, mRigidbody)
};

class LineRescueSpawnItems : public Component {
public:
    Ref<Object> item;  // with a LineRescueAddForcing
    float mTimer = 0, spawnDuration = 1;

    void Spawn();
    void frame() override;
    FIELDS(item, mTimer, spawnDuration)
};

}  // namespace physics_drawing::line_rescue
