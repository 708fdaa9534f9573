#pragma once
// Everybody who shoots, on either side of the wall, and what they shoot.
#include "engine/draw/animator.h"
#include "engine/world/pool.h"
#include "games/shooting/alien_defence/events.h"
#include "games/shooting/alien_defence/sounds.h"

namespace shooting::alien_defence {

class AD_Shootable : public Component {
public:
    Ref<Object> bullet;            // the template
    Ref<Object> spawnBulletPoint;  // the muzzle, whose turn is the way
    Ref<Object> armTransform;      // none for those who shoot straight ahead
    Ref<Animator> armAnim;
    float bulletAngleOffset = 0;  // degrees between neighbours of a fan
    int bulletNumberPerShoot = 1;
    float fireRate = 0.5f;  // seconds between shots

    void Shoot();  // a whole fan

    void started() override;
    FIELDS(bullet, spawnBulletPoint, armTransform, armAnim, bulletAngleOffset, bulletNumberPerShoot, fireRate,
           Shoot)

protected:
    void aimAt(Vec2 point) const;
    bool fire(AD_SoundManager::Group sound);  // when it is time again
    void StopAnim();
    void Disappear();  // in a puff

private:
    void CheckBulletsList(float angle);

    Pool bulletsPool;
    double nextFire = 0;
};

class AD_Bullet : public Component {
public:
    enum class Bulletype { HUMAN_BULLET, HUMAN_ROCKET, ENEMY_BULLET, ENEMY_ROCKET };
    Bulletype bulletType = Bulletype::HUMAN_BULLET;
    float speed = 1;  // units a second
    int damage = 20;
    int bonus = 0;  // on top

    void IncreaseDamage();

    void created() override;
    void frame() override;
    void unseen() override { end(); }
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(bulletType, speed, damage)

private:
    void end();

    Vec3 originalPos{0};
};

// Shoots wherever the finger rests, and picks up the coins under it.
class AD_Player : public AD_Shootable {
public:
    Ref<Object> crosshairSpr;

    void created() override;
    void disabled() override;
    void frame() override;
    FIELDS_OF(AD_Shootable, crosshairSpr)

private:
    void CheckUpgrade();
    static void collect(Vec2 point);
};

// Shoots by itself at whoever came into its sight first.
class AD_Helper : public AD_Shootable {
public:
    void created() override;
    void frame() override;
    FIELDS_OF(AD_Shootable)

private:
    void CheckUpgrade();

    std::vector<Ref<Object>> enemiesInVision;
};

// Thrown by being shown.
class AD_Grenada : public Component {
public:
    float horizontalForce = 1, verticalForce = 1;
    int damage = 100;
    int bounceNumber = 1;  // on the ground, the last of which bursts it

    void created() override;
    void enabled() override;
    void unseen() override { burst(); }
    void contactEnter(const Contact& contact) override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(horizontalForce, verticalForce, damage, bounceNumber)

private:
    Routine restless();
    void burst();

    Vec3 originalPos{0};
    int currentBounce = 0;
};

class AD_SingleCoin : public Component {
public:
    float timeToMove = 0.5f;
    bool isMoving = false;  // to the counter

    void PrepareToMove();

    void enabled() override;
    void frame() override;
    FIELDS(timeToMove)

private:
    Routine waitForFinger();

    double timeStartMove = 0;
    Vec2 startPos{0};
};

}  // namespace shooting::alien_defence
