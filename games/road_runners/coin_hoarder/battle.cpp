/*
 * Runs the fight on the last stretch, from tanks shown with a price to towers that shoot back. A
 * tank gets random figures, collects coins until it unlocks, and drives and shoots once
 * OnDriverJumped hands it the driver's speed and offset. Tanks and towers both count their Gun
 * down in frame() and fire through it. The Gun takes a bullet from the level's pools, and that
 * bullet calls OnTakeDamage on the other side when its path meets it. The level and its player are
 * reached through game(), so they must exist before anything here runs.
 */
#include "games/road_runners/coin_hoarder/battle.h"

#include "engine/draw/camera.h"
#include "engine/physics/search3d.h"
#include "engine/world/tween.h"
#include "games/kit/name_has.h"
#include "games/road_runners/coin_hoarder/coin_hoarder.h"
#include "games/road_runners/road_kit/levels.h"

namespace road_runners::coin_hoarder {

namespace {
constexpr int towerLayer = 8;
constexpr float recoilWay = 0.2f, recoilTime = 0.075f;
constexpr float unlockAfter = 0.2f, flashTime = 0.05f;
constexpr float tankSpeed = 0.75f;  // of the cart's
constexpr Vec3 sweep{1, 4, 0.1f};   // that looks for towers ahead
constexpr float widestAim = 3;      // of its accuracy
// Turns missing accuracy into a sideways offset: 40 percent gives (100 - 40) / 300 = 0.2.
constexpr float spreadPart = 300;

constexpr float nearestTarget = 3, towerGone = 30;
constexpr float sinkTime = 0.1f, damageRest = 0.05f;
constexpr float bulletRadius = 0.06f;

std::string numbers(int part, int whole) { return std::to_string(part) + "/" + std::to_string(whole); }
}  // namespace

// ---- Guns

void Gun::load(int bulletsPerMinute) { fireRateCount = between = 60 / float(bulletsPerMinute); }

// Turns the aim on each call, even while the countdown runs, so the barrel follows its target
// between shots. True comes back only from the call that fires, and the tank hangs its shot sound
// and loss of accuracy on that.
bool Gun::AimToTargetAndFire(Vec3 target, float damage, float spread) {
    aimParent->lookAt(target);
    if (fireRateCount > 0) return false;
    // At 150 bullets a minute this is 60 / 150 = 0.4 seconds.
    fireRateCount = between;
    const Object& muzzle = muzzleEffect->object();
    const Vec3 ahead = aimParent->forward();
    // Adding the aim a second time roughly halves the sideways push: with ahead (0, 0, 1) and an
    // offset of 0.2 the bullet leans by about 0.1.
    const Vec3 way = normalized(ahead + normalized(ahead + Vec3(randomFloat(-spread, spread), 0, 0)));
    game()
        .take(game().bulletControllerTemplate, muzzle.position(), turnAlong(way))
        ->OnSetup(object(), damage);
    muzzleEffect->play();
    // The place of rest may only be read while no recoil runs. Otherwise the drawn-back place
    // would be stored and the turret would creep backwards shot by shot.
    if (!recoil.pending()) {
        rest = turretTrans->localPosition();
        turretTrans->setLocalPosition(rest - Vec3(0, 0, recoilWay));
        recoil = after(recoilTime, [this] { turretTrans->setLocalPosition(rest); });
    }
    return true;
}

void Gun::disabled() {
    if (!recoil.pending()) return;
    recoil.cancel();
    turretTrans->setLocalPosition(rest);
}

void CH_CrosshairController::OnSetup(float newRange) {
    range = newRange;
    object().setOn(true);
    OnReset();
}
void CH_CrosshairController::OnUpdateTarget(float distance) {
    Vec3 place = object().localPosition();
    place.z = distance;
    object().setLocalPosition(place);
}
void CH_CrosshairController::OnReset() {
    OnUpdateTarget(range);
    SetAccuracy(1);
}
void CH_CrosshairController::SetAccuracy(float accuracy) {
    const float apart = std::max(accuracy, 1.0f) * anchorPosMin;
    leftArrowTrans->setLocalPosition({-apart, 0, 0});
    rightArrowTrans->setLocalPosition({apart, 0, 0});
}

// ---- A tank on display

void CH_TankController::OnSetup(int price) {
    currentAddedCoin = 0;
    IsUnlocked = fighting = finished = isTakingDamage = false;
    // With a price of 0 the tank would count as paid from the start, and OnUpdateCoin would return
    // before it ever timed the unlocking.
    TotalPrice = std::max(price, 1);
    DamageAmount = randomFloat(config.minDamageAmount, config.maxDamageAmount);
    HealthAmount = currentHealth = randomFloat(config.minHealthAmount, config.maxHealthAmount);
    RangeAmount = randomFloat(config.minRangeAmount, config.maxRangeAmount);
    AccuracyAmount = randomFloat(config.minAccuracyAmount, config.maxAccuracyAmount);
    BulletPerMinute = drawn(config.minBulletPerMinute, config.maxBulletPerMinute);
    canvasTrans->setOn(true);
    crosshairController->object().setOn(false);
    rangeText->text = "范围: " + std::to_string(rounded(RangeAmount));
    damageText->text = "伤害: " + std::to_string(rounded(DamageAmount));
    showPrice();
}

void CH_TankController::showPrice() { priceText->text = numbers(currentAddedCoin, TotalPrice); }

void CH_TankController::OnUpdateCoin(int amount) {
    // Coins after the last one needed are ignored, which also keeps the unlocking from being timed
    // twice.
    if (currentAddedCoin == TotalPrice) return;
    currentAddedCoin = std::min(currentAddedCoin + amount, TotalPrice);
    showPrice();
    if (currentAddedCoin == TotalPrice)
        after(unlockAfter, [this] {
            IsUnlocked = true;
            canvasTrans->setOn(false);
        });
}

// ---- A tank that fights

void CH_TankController::OnDriverJumped(const CH_PlayerParams& params, float offset) {
    playerParams = params;
    currentOffset = offset;
    gun->load(BulletPerMinute);
    crosshairController->OnSetup(RangeAmount);
    // Smaller is better here: an accuracy of 40 gives 60. It stays at 1 or more because
    // FireAtTowers divides by it.
    accuracyTemp = minAccuracy = std::max(100 - AccuracyAmount, 1.0f);
    fighting = true;
    game().UpdateHealthSlider(currentHealth, HealthAmount);
}

void CH_TankController::frame() {
    if (!fighting || frameTime() == 0) return;
    MoveForward();
    FireAtTowers();
}

void CH_TankController::MoveForward() {
    const Vec3 road = game().PlayerController->CurrentForwardDir;
    const float time = frameTime();
    speedUp += time;
    // The share of the target speed grows with speedUp and is whole after one second. The max
    // keeps a tank from slowing down if it is already faster.
    movementSpeed = std::max(movementSpeed, mix(movementSpeed, playerParams.PlayerMovementSpeed * tankSpeed,
                                                std::min(speedUp, 1.0f)));
    Vec3 heading = steering.steer(object().forward(), road, playerParams.PlayerSteeringSpeed);
    Vec3 place = object().position() + heading * movementSpeed * time;
    // The room on either side is half the difference of the widths, (12 - 2) / 2 = 5 with the
    // default sizes.
    steering.keepOnRoad(place, heading, road, currentOffset, (game().PlatformSize.x - size.x) / 2,
                        std::min(time * 10, 1.0f));
    object().setPosition(place);
    object().setTurn(turnAlong(heading));
    // Past the finish the tank drives on, but it no longer looks for the line and so reports it
    // once.
    if (finished) return;
    for (auto& one : collidersInBox(CenterPosition(), size))
        if (nameHas(one->object(), "FinishPath")) {
            finished = true;
            game().CompletedLevel();
            return;
        }
}

void CH_TankController::FireAtTowers() {
    gun->count(frameTime());
    const Object& turret = *gun->turretTrans;
    const std::vector<CastHit3D> hits = castBox(turret.position(), sweep, turret.turn(), turret.forward(),
                                                RangeAmount, {.layers = 1u << towerLayer});
    const Ref<CH_TowerController> tower = hits.empty() || !game().PlayerController->lives()
                                              ? Ref<CH_TowerController>()
                                              : hits.front().object().getAbove<CH_TowerController>();
    // The turret may still point at a tower that the tank has passed, so the tank's own direction
    // decides whether it is ahead.
    if (tower && dot(object().forward(), tower->object().position() - object().position()) > 0) {
        aimReturn = 0;
        crosshairController->OnUpdateTarget(
            glm::distance(object().position(), hits.front().object().position()) - 1);
        if (gun->AimToTargetAndFire(tower->CenterPosition(), DamageAmount,
                                    std::max(100 - AccuracyAmount, 0.0f) / spreadPart)) {
            playOnce(game().shootBullet);
            // Apart from what recovers in between, an accuracy of 40 takes this from 60 to 70, 80
            // and at most 120, where the arrows stand twice as far apart.
            accuracyTemp = std::clamp(accuracyTemp + config.dropAccuracyPerShoot, minAccuracy,
                                      std::max(AccuracyAmount * widestAim, minAccuracy));
        }
    } else {
        crosshairController->OnReset();
        returnAim();
    }
    accuracyTemp = mix(accuracyTemp, minAccuracy, config.recoverAccuracyAmount * frameTime());
    crosshairController->SetAccuracy(accuracyTemp / minAccuracy);
}

void CH_TankController::returnAim() {
    if (aimReturn >= 1) return;
    // The swing back takes half a second, and at a share of 1 the barrel points where the tank
    // does.
    aimReturn = std::min(aimReturn + frameTime() * 2, 1.0f);
    gun->aimParent->setTurn(turnAlong(mix(gun->aimParent->forward(), object().forward(), aimReturn)));
}

void CH_TankController::OnTakeDamage(float damage) {
    if (isTakingDamage || !fighting || finished) return;
    isTakingDamage = true;
    playOnce(game().objectTakeDamage);
    currentHealth = std::clamp(currentHealth - damage, 0.0f, HealthAmount);
    game().UpdateHealthSlider(currentHealth, HealthAmount);
    // isTakingDamage stays set on this way out; OnSetup clears it when the tank is used again.
    if (currentHealth <= 0) return explode();
    for (auto& model : renderers) model->own().glow = Color(0.25f, 0.25f, 0.25f);
    after(flashTime, [this] {
        for (auto& model : renderers) model->own().glow = Color::black;
        isTakingDamage = false;
    });
}

void CH_TankController::explode() {
    // Cleared first, so that fightingTank() no longer finds this tank when the player is told.
    fighting = false;
    playOnce(game().objectExploded);
    playAt(game().blastEffect, CenterPosition());
    game().PlayerController->OnTankExplode();
    object().setOn(false);
}

// ---- Towers

void CH_TowerController::created() { bodies = Pool(towerBody); }

void CH_TowerController::OnSetup() {
    DamageAmount = randomFloat(config.minDamageAmount, config.maxDamageAmount);
    RangeAmount = randomFloat(config.minRangeAmount, config.maxRangeAmount);
    HealthAmount = currentHealth = randomFloat(config.minHealthAmount, config.maxHealthAmount);
    heightAmount = drawn(config.minHeightAmount, config.maxHeightAmount);
    gun->load(drawn(config.minBulletAmountPerMinute, config.maxBulletAmountPerMinute));
    recievedDamage = 0;
    isTakingDamage = false;
    showHealth();
    for (int i = 0; i < heightAmount; i++) {
        Ref<Object> body = bodies.takeUnder(object());
        body->setLocalPosition({0, baseSize.y + bodyHeight * float(i), 0});
        listActiveTowerBody.push_back(body);
    }
    // With a base of 0.5 and three segments of 0.8 the top sits at 2.9.
    towerTopTrans->setLocalPosition({0, baseSize.y + bodyHeight * float(heightAmount), 0});
    gun->aimParent->setTurn(turnAlong(-object().forward()));
}

void CH_TowerController::showHealth() {
    healthText->text = numbers(rounded(currentHealth), rounded(HealthAmount));
    // The health may have dropped below zero by now, and a negative scale would turn the bar over.
    healthSlider->setLocalScale({std::clamp(currentHealth / HealthAmount, 0.0f, 1.0f), 1, 1});
}

void CH_TowerController::frame() {
    gun->count(frameTime());
    if (!game().PlayerController->lives()) return;
    const Ref<CH_TankController> tank = game().fightingTank();
    if (tank) {
        const Vec3 way = tank->object().position() - object().position();
        const float distance = glm::length(way);
        // A negative product means that the tank has not passed yet, as a tower's forward points
        // along the tank's way. It fires from its range down to 3 units.
        if (dot(way, object().forward()) < 0 && distance <= RangeAmount && distance >= nearestTarget)
            gun->AimToTargetAndFire(tank->CenterPosition(), DamageAmount);
        if (distance < nearestTarget * 2) ram();
    }
    if (tank ? dot(tank->object().position() - object().position(), object().forward()) > towerGone
             : isPassed(object(), towerGone))
        object().setOn(false);
}

void CH_TowerController::ram() {
    for (auto& one : collidersInBox(CenterPosition(), baseSize)) {
        if (!nameHas(one->object(), "Tank")) continue;
        const Ref<CH_TankController> tank = one->object().getAbove<CH_TankController>();
        if (!tank || !tank->fights()) continue;
        // The crash costs the tank what the tower has left: one shot down to 20 takes 20. The
        // tower is destroyed even when the tank ignores the hit during its flash.
        tank->OnTakeDamage(currentHealth);
        while (!listActiveTowerBody.empty()) explodeBody();
        return explode();
    }
}

void CH_TowerController::explodeBody() {
    const Ref<Object> body = listActiveTowerBody.front();
    listActiveTowerBody.erase(listActiveTowerBody.begin());
    playOnce(game().towerBodyExploded);
    playAt(game().towerBodyEffect, body->position());
    bodies.giveBack(body);
}

void CH_TowerController::explode() {
    playOnce(game().objectExploded);
    playAt(game().towerEffect, CenterPosition());
    object().setOn(false);
}

void CH_TowerController::OnTakeDamage(float damage) {
    if (isTakingDamage) return;
    // Holds off further hits until the routine has finished, so two of them can't take segments
    // from the list at the same time.
    isTakingDamage = true;
    playOnce(game().objectTakeDamage);
    CRTakeDamage(damage);
}

// Each full share of its health blows the lowest segment away, the last one its top.
Routine CH_TowerController::CRTakeDamage(float damage) {
    currentHealth -= damage;
    showHealth();
    if (currentHealth <= 0) {
        while (!listActiveTowerBody.empty()) explodeBody();
        explode();
        co_return;
    }
    // The top counts as one share too: 100 health and four segments give 20. After three hits of 8
    // the sum is 24, so one segment goes and 4 is carried over.
    const float share = HealthAmount / float(heightAmount + 1);
    float sunk = 0;
    for (recievedDamage += damage; recievedDamage > share; recievedDamage -= share) {
        if (listActiveTowerBody.empty()) {
            explode();
            co_return;
        }
        explodeBody();
        sunk += bodyHeight;
        co_await nextFrame();
    }
    if (sunk > 0) {
        for (auto& body : listActiveTowerBody) moveBy(*body, {0, -sunk, 0}, sinkTime);
        moveBy(*towerTopTrans, {0, -sunk, 0}, sinkTime);
    }
    // Waits 0.15 seconds, longer than the sinking takes, so the next hit can't start a second move
    // before this one has ended.
    co_await seconds(sinkTime + damageRest);
    isTakingDamage = false;
}

void CH_TowerController::disabled() {
    // The list is emptied as the segments go back, because OnSetup only adds to it and would
    // otherwise stack new ones on the old.
    for (auto& body : std::exchange(listActiveTowerBody, {})) bodies.giveBack(body);
}

// ---- Bullets

void CH_BulletController::OnSetup(Ref<Object> from, float damage) {
    shooter = from;
    damageAmount = damage;
}

void CH_BulletController::frame() {
    const float step = float(game().bulletMovementSpeed) * frameTime();
    const Vec3 way = object().forward();
    // The whole step is swept, not just its end: at a speed of 70 and 60 frames a second a bullet
    // covers about 1.17 units, enough to jump over something thin.
    const std::vector<CastHit3D> hits =
        castSphere(object().position(), bulletRadius, way, step, {.triggers = false, .skip = shooter});
    if (!hits.empty()) {
        const CastHit3D& hit = hits.front();
        // The shooter is the object that carries the Gun, so the tower controller has to be found
        // from that one. A bullet hurts only the other side, but whatever it hits ends it.
        const bool fromTower = bool(shooter) && bool(shooter->get<CH_TowerController>());
        if (fromTower) {
            if (Ref<CH_TankController> tank = hit.object().getAbove<CH_TankController>())
                tank->OnTakeDamage(damageAmount);
        } else if (Ref<CH_TowerController> tower = hit.object().getAbove<CH_TowerController>()) {
            tower->OnTakeDamage(damageAmount);
        }
        playAt(game().bulletEffect, hit.point);
        return object().setOn(false);
    }
    object().move(way * step);
    const Vec3 seen = mainCamera()->toPart(object().position());
    // Between 0 and 1 lies the visible picture. A bullet that hits nothing is switched off once it
    // leaves it, and doesn't fly on for ever.
    if (seen.x < 0 || seen.x > 1 || seen.y < 0 || seen.y > 1) object().setOn(false);
}

}  // namespace road_runners::coin_hoarder
