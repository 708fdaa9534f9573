/*
 * Moves the aliens and settles what they do on arrival and when hit. March carries its object in a
 * straight line and then raises arrived; gunners, melee aliens, bombers and ships hook their own
 * action to that signal in created(). Hits come in as overlaps, lower HP and end in explode(),
 * which reports through the shared event hub, switches the alien off and has the game check its
 * count. Marching, hits, shooting and releases all stop while game().running() is false.
 */
#include "games/shooting/alien_defence/aliens.h"

#include "engine/draw/camera.h"
#include "engine/physics/events.h"
#include "games/kit/name_has.h"
#include "games/shooting/alien_defence/alien_defence.h"

namespace shooting::alien_defence {

namespace {
constexpr float depthByHeight = 0.1f;  // whoever stands lower is nearer

AD_EventManager& events() { return AD_EventManager::Instance(); }
AD_GameController& game() { return *AD_GameController::Instance; }
}  // namespace

// ---- Their way

void March::enabled() {
    isMoving = false;
    if (pointsAppear_AxisY.empty()) return;
    const float edge = mainCamera()->object().position().x + mainCamera()->halfSize().x;
    const Vec2 entry(edge + spriteRender->area().size().x * widthsOutside, pick(pointsAppear_AxisY));
    object().setPosition(deep(entry, entry.y * depthByHeight));
    runIn();
}

void March::runIn() { moveTo({pick(destinationPoints_AxisX), object().position().y}, timeToMove); }

// Starts from wherever the object is now, so a call in mid-way turns it without a jump; the
// abandoned way never raises arrived.
void March::moveTo(Vec2 end, float seconds) {
    startPoint = flat(object().position());
    endPoint = end;
    duration = seconds;
    timeStartMove = gameTime();
    isMoving = true;
}

void March::frame() {
    if (!isMoving || !game().running()) return;
    // Taken from the clock, not summed up frame by frame; the cap of 1 sets a late frame exactly
    // on the end point.
    const float part = std::min(float(gameTime() - timeStartMove) / duration, 1.0f);
    object().setPosition(mix(startPoint, endPoint, part));
    if (part < 1) return;
    // Cleared before the signal, since a listener may start the next move, as AD_MiniEnemy does,
    // and clearing it afterwards would stop that one.
    isMoving = false;
    arrived();
}

// ---- Hits

void AD_EnemyBody::enabled() {
    originalHP = HP;
    isDetected = isDead = false;
    hpBar->parent()->setOn(false);
}

void AD_EnemyBody::overlapEnter(const Overlap& overlap) {
    Object& other = overlap.other;
    if (nameHas(other, "HelperVision") && !isDetected) {
        isDetected = true;
        events().OnHelperDetectEnemy(objectParent());
    }
    if (Ref<AD_Grenada> grenade = other.get<AD_Grenada>()) takeHit(grenade->damage);
    else if (other.tag == "Respawn" || nameHas(other, "HumanRocket"))
        takeHit(other.get<AD_Bullet>()->damage + other.get<AD_Bullet>()->bonus);
}

void AD_EnemyBody::takeHit(int damage) {
    // Once it is dead, a further hit must not pay coins and score again.
    if (isDead || !game().running()) return;
    HP = std::max(HP - damage, 0);
    hpBar->parent()->setOn(true);
    // With 100 at the start, a hit of 25 leaves the bar at 0.75; HP stops at 0, so a heavy hit
    // can't turn the scale negative.
    hpBar->setLocalScale({float(HP) / float(originalHP), 1, 1});
    if (HP > 0) return;
    const Vec2 place = flat(objectParent().position());
    events().OnSpawnCoin(coinNumber, place);
    events().OnGetScore(scoreBonus);
    if (!get<AD_EnemyBoom>()) play(&AD_SoundManager::enemyDieAS);  // a bomber only bangs
    game().floatAway(*get<Sprite>());
    explode();
}

// Shared by a deadly hit and by a bomber at the wall. Coins and score are given in takeHit, so a
// bomber that gets through earns the player nothing.
void AD_EnemyBody::explode() {
    isDead = true;
    HP = 0;
    events().OnSpawnEffect(AD_Events::EXPLODE, flat(object().position()));
    events().OnEnemyDisappearAwayHelperVision(objectParent());
    play(&AD_SoundManager::explosionAS);
    objectParent().setOn(false);
    game().CheckTotalEnemies();
}

// ---- Gunners

void AD_Enemy::created() {
    get<March>()->arrived.add(*this, [this] { canShoot = true; });
}

void AD_Enemy::frame() {
    if (canShoot && game().running())
        fire(firesRockets ? &AD_SoundManager::enemyShootMissileAS : &AD_SoundManager::enemyShootBullet);
}

void AD_MiniEnemy::created() {
    get<March>()->arrived.add(*this, [this] {
        // The first arrival ends the fall and sends it on to its stopping place; only the second
        // lets it shoot.
        if (std::exchange(isFalling, false)) get<March>()->runIn();
        else canShoot = true;
    });
}

void AD_MiniEnemy::enabled() {
    AD_Enemy::enabled();
    isFalling = true;
    get<March>()->moveTo({object().position().x, pick(startPointToRun_AxisY)}, timeToFall);
    game().TotalEnemies++;
}

// ---- With a spoon, with a fuse

void AD_EnemyMelee::created() {
    get<March>()->arrived.add(*this, [this] { armAnim->set("Attack", 1); });
}

void AD_EnemyMelee::swing() {
    if (game().running()) events().OnHumanWallIsAttack(damage);
}

void AD_EnemyBoom::created() {
    get<March>()->arrived.add(*this, [this] { AttackHuman(); });
}

void AD_EnemyBoom::AttackHuman() {
    if (isDead) return;
    events().OnHumanWallIsAttack(attackDamage);
    explode();
}

// ---- The ship

void AD_EnemyShip::created() {
    get<March>()->arrived.add(*this, [this] { canSpawn = true; });
}

void AD_EnemyShip::enabled() {
    canSpawn = false;
    gate->setOn(false);
}

void AD_EnemyShip::started() {
    miniEnemyPool = Pool(miniEnemy, makeObject(object().name + " mini enemies Pool"));
}

void AD_EnemyShip::frame() {
    if (!canSpawn || gameTime() < nextWave || !game().running()) return;
    // The releases take spawnRate each, so waveRate is the pause after them: with three aliens,
    // 2.5 + 1 * 3 starts the waves at least 5.5 seconds apart, and one is over before the next.
    nextWave = gameTime() + waveRate + spawnRate * float(enemyPerSpawn);
    Spawn();
}

Routine AD_EnemyShip::Spawn() {
    gate->setOn(true);
    for (int i = 0; i < enemyPerSpawn && game().running(); i++) {
        miniEnemyPool.take(spawnEnemyPoint->position());
        co_await seconds(spawnRate);
    }
    gate->setOn(false);
}

}  // namespace shooting::alien_defence
