#pragma once
// The two who fight. They swim in rings and move by nothing but the recoil of their shots.
#include "engine/media/sound.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "games/shooting/superior_trial/bullet.h"
#include "games/shooting/superior_trial/superior_trial.h"

namespace shooting::superior_trial {

class SuperiorTrialPlayerScoreCounter;
class SuperiorTrialPlayerEnemy;

// Turns a swimmer to where it aims, and mirrors it when that is to the left. Straight up or down it stays.
void aim(Object& swimmer, Vec2 direction);

// What both have in common.
class Duellist : public Component, public SuperiorTrialPlayerIStartable {
public:
    // From the roster.
    float maxHealth = 100, health = 100;
    float speed = 150, maxSpeedX = 8, maxSpeedY = 8;
    float bulletSpeed = 12, bulletDamage = 10, fireRate = 0.8f;
    float healthRegenRate = 0, bulletDamageAmplifier = 1, cooldownReductor = 1;
    Ref<Object> bulletTemplate;

    // Its parts.
    Ref<Body> rb2D;
    Ref<BoxCollider> boxCollider2D;
    Ref<Animator> animator;
    Ref<Object> firePoint, shieldGraphics;
    Ref<Object> squirter;                 // grows while it fills up again
    Ref<Object> healthBar, healthSlider;  // the slider's scale shows how much is left
    Ref<Object> looks, particles;         // a bearer, and the decoration on it
    Color sideColor = Color::white;       // of its shots
    Ref<Object> flinch, farewell;         // what is seen when it is hit, and when it is beaten
    Sound squirt, hurt;

    float cooldown = 0;  // seconds since the last shot
    Vec2 shootingDirection{0};
    bool isTripleShooting = false, isGettingShield = false, hasShield = false, canGetShield = true;
    bool isEnabled = false;
    Ref<SuperiorTrialPlayerScoreCounter> scoreCounter;

    virtual void FindHealthSliders();
    virtual void Shoot() = 0;  // called by the animation
    virtual Ref<SuperiorTrialPlayerBullet> ShootCallback(Vec2 direction, Vec2 from);
    void TripleShotCallback(Vec2 direction, Vec2 from);
    void Move(Vec2 direction);
    void KnockBack(Vec2 direction, float blastForce);
    virtual void TakeDamage(float damage) = 0;
    void GetShield();
    void LoseShield();
    void RefreshHealthUI();
    void RegenerateHealth();
    void Deaccelerate();
    void ReturnRotation();
    void ClampSpeed();

    FIELDS(maxHealth, health, speed, maxSpeedX, maxSpeedY, bulletSpeed, bulletDamage, fireRate,
           bulletTemplate, rb2D, boxCollider2D, animator, firePoint, shieldGraphics, squirter, healthBar,
           healthSlider, looks, sideColor, flinch, farewell, squirt, hurt, Shoot)

protected:
    void takeFigures(const SuperiorTrialPlayerCharacter& one);
    void takeBody(const SuperiorTrialPlayerCharacter& one, int index);
    void face(Vec2 direction);
    void fire();
    bool ready() const { return cooldown >= fireRate * cooldownReductor; }
    bool outOfPlay() const;  // before the fight and after its end
    void wince();
    void lose(float damage);
    void vanish();
    void refill();
};

class SuperiorTrialPlayerPlayer : public Duellist {
public:
    Ref<Animator> damageOverlay;
    Ref<SuperiorTrialPlayerEnemy> enemy;

    void StartGame() override;
    void StartCharacterSelect();
    void FindHealthSliders() override;
    void SetNewCharacter(int index);
    void RotateToShoot(Vec2 mouseWorldPos);
    void Shoot() override;
    Ref<SuperiorTrialPlayerBullet> ShootCallback(Vec2 direction, Vec2 from) override;
    void TakeDamage(float damage) override;
    void Stop();  // ends the duel for both

    void started() override;
    void frame() override;
    FIELDS_OF(Duellist)

private:
    Vec2 target{0};
    float sinceTurn = 0;
};

// Played by the computer; duel_ai.cpp has what it thinks.
class SuperiorTrialPlayerEnemy : public Duellist {
public:
    Ref<SuperiorTrialPlayerPlayer> player;
    std::string difficulty = "Easy";
    bool hasToRefreshCooldown = false;                          // a quick second shot follows
    std::vector<Ref<SuperiorTrialPlayerBullet>> playerBullets;  // in flight

    std::vector<int> enemyLayer;  // what can stand in a bullet's way
    Ref<CircleCollider> powerUpZone;
    float easyAccurateShotOffset = 4, mediumAccurateShotOffset = 2;
    Vec2 randomShotVector{12, 7};
    float destroyIncomingBulletDistance = 12.5f, dodgeIncomingBulletDistance = 15;
    float minimumDistanceFromWalls = 5;

    void StartGame() override;
    void FindHealthSliders() override;
    void Shoot() override;
    void TakeDamage(float damage) override;
    void vanishBeaten();

    void PrepareToShoot();
    Vec2 GoToPowerUpZone(Vec2 targetPoint);
    Ref<SuperiorTrialPlayerBullet> GetClosestIncomingBullet(float maxDistance);
    Vec2 FindPerpendicularDirection(Vec2 baseVector) const;
    Vec2 CheckIfNearWalls(Vec2 targetPoint) const;

    void started() override;
    void physicsStep() override;
    FIELDS_OF(Duellist, enemyLayer, easyAccurateShotOffset, mediumAccurateShotOffset, randomShotVector,
              destroyIncomingBulletDistance, dodgeIncomingBulletDistance, minimumDistanceFromWalls)

private:
    bool threatens(const SuperiorTrialPlayerBullet& bullet, float maxDistance) const;
};

// Keeps what hangs on a duellist upright while that one aims. It faces the same side.
class Upright : public Component {
public:
    float lean = 0.2f;  // this part of the aim it follows
    void enabled() override { lateFrame(); }
    void lateFrame() override;
    FIELDS(lean)
};

// On the bar of health: its place for each side that the duellist faces.
class SuperiorTrialPlayerHitpointPositionScript : public Component {
public:
    Vec2 rightPos{0}, leftPos{0};
    void frame() override {
        object().setLocalPosition(deep(object().localScale().x < 0 ? rightPos : leftPos));
    }
    FIELDS(rightPos, leftPos)
};

}  // namespace shooting::superior_trial
