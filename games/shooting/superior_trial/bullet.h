#pragma once
// Balls of water, and of what the volcano spits. Each bears the tag of whoever shot it and passes through all
// that bears the same one.
#include "engine/world/object.h"

namespace shooting::superior_trial {

class SuperiorTrialPlayerRandomEvents;

constexpr const char *borderTag = "Marked", *pieceTag = "Respawn", *anyonesTag = "Finish";

class Missile : public Component {
public:
    Ref<Object> explosion;
    float blastForce = 50, blastRadius = 1.5f, damage = 10;
    Ref<SuperiorTrialPlayerRandomEvents> randomEvents;

    virtual void HandleCollision(Object& other) = 0;
    void Destroy();

    void overlapEnter(const Overlap& overlap) override;
    FIELDS(explosion, blastForce, blastRadius, damage)

protected:
    void pushAround(const Object& other) const;  // all duellists nearby, unless it was a friend that it met
    void hit(Object& other);                     // hurts a duellist, and bursts with another missile
    void burst();

    bool spent = false;
};

class SuperiorTrialPlayerBullet : public Missile {
public:
    void fly(Vec2 direction, float speed);  // and turns like it
    void HandleCollision(Object& other) override;
    void BounceBullet(float xScaleModifier, Vec2 speedModifier);
    void RemoveFromPlayerList();
    void beAnyones();  // from now on it can hit its own shooter
    void setColor(Color color);
    void swell();  // looks as strong as it is

    FIELDS_OF(Missile)
};

// Foam that stays for a moment and bites whoever sits in it.
class SuperiorTrialPlayerPlazmaBallDamage : public Component {
public:
    std::string otherTag = "Enemy";
    float damage = 10, cooldown = 0.5f, time = 0;
    bool isEnemy = false;

    void frame() override;
    void overlapStay(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS(otherTag, damage, cooldown)
};

class SuperiorTrialPlayerAutoDestroy : public Component {
public:
    float destroyTime = 1;
    void started() override { destroyAfter(object(), destroyTime); }
    FIELDS(destroyTime)
};

}  // namespace shooting::superior_trial
