#pragma once
// Toy planes that steal grapes, with the towers and cars that help them, and their leaders.
#include "engine/draw/animator.h"
#include "engine/draw/sprite.h"
#include "engine/world/routine.h"

namespace shooting::helicopter {

// Glides in from the right and then fires in bursts. The biggest leader is no more than that.
class Helicopter_Enemy : public Component {
public:
    int HP = 100;
    int bonus = 1;
    int amountOfCoin = 1;  // that it drops
    float smoothTime = 0.4f;
    Ref<Object> hpBar;  // as wide as what is left
    Ref<Object> bulletTemplate;
    std::vector<Ref<Object>> firePoints;
    float fireRate = 0.1f;  // seconds between the shots of a burst
    int bulletLimit = 1;    // shots of a burst

    void created() override { originalHP = HP; }
    void enabled() override;
    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(HP, bonus, amountOfCoin, smoothTime, hpBar, bulletTemplate, firePoints, fireRate, bulletLimit)

protected:
    void enter(Vec2 from, Vec2 hoverAt);
    virtual void arrived();  // it hovers
    float halfWidth() const;
    virtual Object& whole() const { return object(); }  // what is hidden when it is beaten

private:
    Routine Shoot(Ref<Object> firePoint);
    void hit(int damage);
    void beaten();
    bool endsLevel();  // and remembers the first ones where two must be beaten

    int originalHP = 0;
    Vec3 currentVelocity{0}, firstTargetPos{0};
    bool firstStage = false;
};

// A plane that hovers for a moment and dashes off to the left; or a tower or car that rolls by and fires one
// burst.
class Helicopter_EnemySoldier : public Helicopter_Enemy {
public:
    float maxPosSpawn = 3, minPosSpawn = -4;          // y
    float firstPosition1 = 8, firstPosition2 = 9.7f;  // x, where planes hover
    float speed = 15;                                 // units a second, to the left
    float waitTimeBeforeMove = 0.5f;
    std::vector<Picture> looks;  // another one at each showing

    void created() override;
    void enabled() override;
    void frame() override;
    FIELDS_OF(Helicopter_Enemy, maxPosSpawn, minPosSpawn, firstPosition1, firstPosition2, speed,
              waitTimeBeforeMove, looks)

protected:
    void arrived() override;

private:
    bool isTower() const;
    bool rolls() const;
    float margin() const;
    Routine StartSecondStage();
    Routine Shoot();

    Vec3 ownPlace{0};
    bool secondStage = false;
};

// Hangs below a carrier, whose clip moves it up and down once it has come.
class Helicopter_NormalBoss : public Helicopter_Enemy {
public:
    Ref<Object> rocketTemplate;
    float rocketFireRate = 0.1f;  // seconds
    int rocketLimit = 1;

    void created() override;
    void enabled() override;
    FIELDS_OF(Helicopter_Enemy, rocketTemplate, rocketFireRate, rocketLimit)

protected:
    void arrived() override;
    Object& whole() const override { return anim->object(); }

private:
    Routine ShootRocket();

    Ref<ClipPlayer> anim;  // the carrier's
};

}  // namespace shooting::helicopter
