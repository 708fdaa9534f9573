#pragma once
// The end of the road: the driver's tank against the towers.
#include "engine/draw/model.h"
#include "engine/draw/particles.h"
#include "engine/draw/sprite.h"
#include "engine/draw/world_text.h"
#include "engine/physics/collider3d.h"
#include "engine/world/pool.h"
#include "games/road_runners/coin_hoarder/rules.h"

namespace road_runners::coin_hoarder {

struct CH_TankConfigObject {
    float minDamageAmount = 3, maxDamageAmount = 8;
    float minHealthAmount = 150, maxHealthAmount = 200;
    float minRangeAmount = 8, maxRangeAmount = 15;
    float minAccuracyAmount = 35, maxAccuracyAmount = 40;  // percent, and never 100
    float dropAccuracyPerShoot = 10, recoverAccuracyAmount = 2;
    int minBulletPerMinute = 150, maxBulletPerMinute = 170;
    RECORD(minDamageAmount, maxDamageAmount, minHealthAmount, maxHealthAmount, minRangeAmount, maxRangeAmount,
           minAccuracyAmount, maxAccuracyAmount, dropAccuracyPerShoot, recoverAccuracyAmount,
           minBulletPerMinute, maxBulletPerMinute)
};

struct CH_TowerConfigObject {
    float minDamageAmount = 3, maxDamageAmount = 8;
    float minHealthAmount = 100, maxHealthAmount = 150;
    float minRangeAmount = 8, maxRangeAmount = 15;
    int minHeightAmount = 1, maxHeightAmount = 4;  // segments
    int minBulletAmountPerMinute = 100, maxBulletAmountPerMinute = 200;
    RECORD(minDamageAmount, maxDamageAmount, minHealthAmount, maxHealthAmount, minRangeAmount, maxRangeAmount,
           minHeightAmount, maxHeightAmount, minBulletAmountPerMinute, maxBulletAmountPerMinute)
};

// What a tank and a tower have in common: it aims, fires and recoils.
class Gun : public Component {
public:
    Ref<Object> aimParent, turretTrans;  // the turret recoils below what is aimed
    Ref<Particles> muzzleEffect;         // where bullets leave it

    void count(float seconds) { fireRateCount -= seconds; }
    // Looks there, and fires when it is ready. Each bullet may be off by `spread` to the side.
    bool AimToTargetAndFire(Vec3 target, float damage, float spread = 0);
    void load(int bulletsPerMinute);

    void disabled() override;
    FIELDS(aimParent, turretTrans, muzzleEffect)

private:
    float fireRateCount = 0, between = 1;
    Vec3 rest{0};
    Timer recoil;
};

// Two marks on what it aims at, the farther apart the more its shots scatter.
class CH_CrosshairController : public Component {
public:
    Ref<Object> leftArrowTrans, rightArrowTrans;
    float anchorPosMin = 0.5f;

    void OnSetup(float range);
    void OnUpdateTarget(float distance);
    void OnReset();
    void SetAccuracy(float accuracy);
    FIELDS(leftArrowTrans, rightArrowTrans, anchorPosMin)

private:
    float range = 0;
};

class CH_TankController : public Component {
public:
    CH_TankType tankType = CH_TankType::TANK_0;
    CH_TankConfigObject config;
    Ref<WorldText> priceText, rangeText, damageText;
    Ref<Object> canvasTrans;  // with the three texts
    Ref<Object> driverTrans;  // the seat
    Ref<Gun> gun;
    Ref<CH_CrosshairController> crosshairController;
    std::vector<Ref<Model>> renderers;  // flash when it is hit
    Vec3 size{2, 1.6f, 2.8f};

    int TotalPrice = 1;
    bool IsUnlocked = false;
    Vec3 CenterPosition() const { return object().position() + Vec3(0, 1, 0); }
    bool fights() const { return fighting; }

    void OnSetup(int price);
    void OnUpdateCoin(int amount);
    void OnDriverJumped(const CH_PlayerParams& params, float offset);
    void OnTakeDamage(float damage);

    void frame() override;
    FIELDS(tankType, config, priceText, rangeText, damageText, canvasTrans, driverTrans, gun,
           crosshairController, renderers, size)

private:
    void showPrice();
    void MoveForward();
    void FireAtTowers();
    void returnAim();
    void explode();

    float DamageAmount = 0, HealthAmount = 0, RangeAmount = 0, AccuracyAmount = 0;
    int BulletPerMinute = 0;
    CH_PlayerParams playerParams;
    Steering steering;
    int currentAddedCoin = 0;
    float currentOffset = 0, movementSpeed = 0, speedUp = 0;
    float currentHealth = 0, accuracyTemp = 0, minAccuracy = 0, aimReturn = 1;
    bool fighting = false, finished = false, isTakingDamage = false;
};

class CH_TowerController : public Component {
public:
    CH_TowerType towerType = CH_TowerType::Tower_0;
    CH_TowerConfigObject config;
    Ref<WorldText> healthText;
    Ref<Object> healthSlider;  // grows to the right from its place
    Ref<Object> towerTopTrans, towerBody;
    Ref<Gun> gun;
    Vec3 baseSize{2, 0.5f, 2};
    float bodyHeight = 0.8f;

    Vec3 CenterPosition() const { return object().position() + Vec3(0, 0.5f, 0); }
    int standing() const { return int(listActiveTowerBody.size()); }
    void OnSetup();
    void OnTakeDamage(float damage);

    void created() override;
    void frame() override;
    void disabled() override;
    FIELDS(towerType, config, healthText, healthSlider, towerTopTrans, towerBody, gun, baseSize, bodyHeight)

private:
    void showHealth();
    void explodeBody();
    void explode();
    void ram();
    Routine CRTakeDamage(float damage);

    Pool bodies;
    std::vector<Ref<Object>> listActiveTowerBody;  // bottom first
    float DamageAmount = 0, RangeAmount = 0, HealthAmount = 0;
    int heightAmount = 1;
    float recievedDamage = 0, currentHealth = 0;
    bool isTakingDamage = false;
};

class CH_BulletController : public Component {
public:
    void OnSetup(Ref<Object> from, float damage);  // whose own parts it passes
    void frame() override;
    FIELDS()

private:
    Ref<Object> shooter;
    float damageAmount = 0;
};

}  // namespace road_runners::coin_hoarder
