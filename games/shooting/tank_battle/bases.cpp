/*
 * Runs both kinds of base in a battle, driven by the signals of Battle::now. A breaking star calls
 * DestroyBase on the base above it, and each kind decides what its fall means. The enemy base
 * refills its field through enemySpawneds and opens its walls when its special tank is lost; the
 * player's base brings back the tank and counts lives. Waiting is done in routines, so Reset stops
 * them first, and SpawnEnemy and respawn look at isDead again after their waits.
 */
#include "games/shooting/tank_battle/bases.h"

#include "engine/base/random.h"
#include "engine/physics/search.h"
#include "engine/world/time.h"
#include "games/kit/holds.h"

namespace shooting::tank_battle {

namespace {
constexpr int breakable = 0, unbreakable = 1;  // pictures of a wall
constexpr float betweenWalls = 0.025f;         // seconds, while they are raised
constexpr int wallFlashes = 9;
constexpr float flashTime = 0.17f;  // three flashes a second at most: quicker ones can harm

constexpr float beforeSpawn = 0.5f, spawnTime = 1, itemsCarAfter = 4;
constexpr int specialShield = 2;
constexpr float frozenWithoutIce = 1;
constexpr float slowest = 0.2f, slowing = 2, slowTime = 0.15f, nearlyNormal = 0.98f;
constexpr float spawnShield = 0.5f;
}  // namespace

// ---- The star

void BTB_StarBase::CallDestroyBase() {
    playOnce(breaks);
    Battle::now->Spawn(explosionTemplatesFX, flat(object().position()));
    Ref<BTB_BaseController> base = object().getAbove<BTB_BaseController>();
    base->DestroyBase();
    base->ExplosionBase();
    // Comes last: if DestroyBase ends the stage at once, Reset has already shown the star whole,
    // and this crumples it again.
    show(false);
}

void BTB_StarBase::Reset() { show(true); }

void BTB_StarBase::show(bool whole) {
    get<Sprite>()->picture = whole ? spriteStar : spriteSkull;
    get<Collider>()->setOn(whole);
}

// ---- Both bases

void BTB_BaseController::created() {
    Battle::now->OnStageGameEnd.add(*this, [this] { Reset(); });
}

void BTB_BaseController::Reset() {
    isDead = false;
    star->Reset();
}

std::vector<Ref<BTB_Block>> BTB_BaseController::walls() const {
    return brickWalls->getAllBelow<BTB_Block>(true);
}

void BTB_BaseController::showWalls(int sprite) {
    for (const Ref<BTB_Block>& wall : walls()) {
        wall->object().setOn(true);
        wall->ChangeSprite(sprite);
    }
}

void BTB_BaseController::ExplosionBase() {
    for (const Ref<BTB_Block>& wall : walls())
        if (wall->object().on()) wall->Explosion();
}

Routine BTB_BaseController::ChangeToBlockWall() {
    for (const Ref<BTB_Block>& wall : walls()) {
        wall->object().setOn(true);
        wall->ChangeSprite(unbreakable);
        co_await seconds(betweenWalls);
    }
}

Routine BTB_BaseController::ChangeToBrickWall() {
    playOnce(shieldBreak);
    // Even steps show the breakable picture and the count is odd, so step 8 leaves the walls
    // breakable; an even count would end on the other picture. Walls already hidden stay hidden.
    for (int flash = 0; flash < wallFlashes; flash++) {
        for (const Ref<BTB_Block>& wall : walls())
            wall->ChangeSprite(flash % 2 == 0 ? breakable : unbreakable);
        co_await seconds(flashTime);
    }
}

// ---- The others' base

void BTB_BaseEnemy::created() {
    BTB_BaseController::created();
    showWalls(unbreakable);
    Battle::now->enemyDead.add(*this, [this](Object& tank) { lose(tank, false); });
    Battle::now->enemySpecialDead.add(*this, [this](Object& tank) { lose(tank, true); });
    Battle::now->OnStateGameStart.add(*this, [this] { StartSpawnEnemy(); });
}

void BTB_BaseEnemy::StartSpawnEnemy() {
    firstWave();
    if (tutorial) itemsCar();
}

Routine BTB_BaseEnemy::firstWave() {
    for (int i = 0; i < settings.NumberEnemyEachTurn; i++) co_await SpawnEnemy();
}

// One where no tank stands, if there is any.
Vec2 BTB_BaseEnemy::freeSpawnPoint() const {
    // The box of the first kind stands for all kinds, so listEnemys must not be empty. If no point
    // is free, the choice is made among all of them.
    const Vec2 tankSize = listEnemys[0]->get<BoxCollider>()->size;
    std::vector<Vec2> free;
    for (Vec2 point : settings.spawnPoints)
        if (collidersInBox(point, tankSize).empty()) free.push_back(point);
    return pick(free.empty() ? settings.spawnPoints : free);
}

Routine BTB_BaseEnemy::SpawnEnemy() {
    if (int(enemySpawneds.size()) >= settings.NumberEnemyEachTurn) co_return;
    co_await seconds(beforeSpawn);
    const Vec2 point = freeSpawnPoint();
    if (isDead) co_return;
    Battle::now->Spawn(FX_Spawn, point);
    co_await seconds(spawnTime);
    if (isDead) co_return;
    Ref<Object> tank =
        Battle::now->Spawn(listEnemys[size_t(std::max(pickWeighted(settings.weights), 0))], point);
    InplementBehavious(*tank);
    enemySpawneds.push_back(tank);
}

Routine BTB_BaseEnemy::itemsCar() {
    co_await seconds(itemsCarAfter);
    const Vec2 point = freeSpawnPoint();
    Battle::now->Spawn(FX_Spawn, point);
    co_await seconds(spawnTime);
    Ref<Object> car = Battle::now->Spawn(listEnemys.back(), point);
    Battle::now->itemsCarSpawn(*car);
    enemySpawneds.push_back(car);
}

void BTB_BaseEnemy::InplementBehavious(Object& tank) {
    if (Ref<BTB_TankEnemy> enemy = tank.get<BTB_TankEnemy>()) {
        if (settings.percentageToShieldEnemy > randomInt(0, 100)) enemy->ActiveShield(specialShield);
        // Tested with ==, so one tank a stage is special: with MaxEnemy 7 the seventh, though more
        // can follow it. The items car isn't counted.
        if (++currentNumberSpawn == settings.MaxEnemy) {
            enemy->SetSpecialEnemy();
            Battle::now->spawnOn(tank, FX_SpecialEnemy);
            Battle::now->enemySpecialSpawn(tank);
        }
    }
    // freeze() stopped just the tanks then on the field, so one that arrives during it is stopped
    // here and released with the rest.
    if (isFreezing) tank.get<BTB_TankAIController>()->StopMoveBySkill();
}

void BTB_BaseEnemy::lose(Object& tank, bool special) {
    // The signals reach every enemy base; a tank that isn't in this list belongs to another or was
    // already removed.
    if (std::erase(enemySpawneds, Ref<Object>(tank)) == 0) return;
    if (!isDead) SpawnEnemy();
    if (!special) return;
    isOpen = true;
    ChangeToBrickWall();
}

void BTB_BaseEnemy::DestroyBase() {
    // Set first, so that lose() sends no replacements for the tanks destroyed below. The loop goes
    // over a copy because lose() erases from the list.
    isDead = true;
    for (Ref<Object>& tank : std::vector(enemySpawneds)) tank->get<BTB_TankObject>()->setCurrentHealth(0);
    Battle::now->enemyBaseDestroy(object());
}

void BTB_BaseEnemy::Reset() {
    stopRoutines();
    BTB_BaseController::Reset();
    isFreezing = isOpen = false;
    for (Ref<Object>& tank : std::exchange(enemySpawneds, {})) Battle::Despawn(*tank);
    showWalls(unbreakable);
    currentNumberSpawn = 0;
}

void BTB_BaseEnemy::FreezingEnemyItemPickup(float timeWait) {
    if (!isFreezing) freeze(timeWait);
}

Routine BTB_BaseEnemy::freeze(float time) {
    auto each = [this](void (BTB_TankAIController::*act)()) {
        for (Ref<Object>& tank : enemySpawneds) ((*tank->get<BTB_TankAIController>()).*act)();
    };
    isFreezing = true;
    each(&BTB_TankAIController::StopMoveBySkill);
    // With 5 s the effect ends at 4 s and the tanks move at 5 s. The list is read anew at each
    // step, so tanks lost meanwhile are left out.
    co_await seconds(time - frozenWithoutIce);
    each(&BTB_TankAIController::StopEffectFreezing);
    co_await seconds(frozenWithoutIce);
    isFreezing = false;
    each(&BTB_TankAIController::ContinueMove);
}

void BTB_BaseEnemy::ExplosionNuCleItemPickup() {
    if (!enemySpawneds.empty()) SlowMotionExplosion();
}

// Several bases slow time together.
Routine BTB_BaseEnemy::SlowMotionExplosion() {
    // A copy, as the list can change during the waits. Tanks lost by then are passed over below,
    // since their objects may already be back in the pool.
    const std::vector<Ref<Object>> tanks = enemySpawneds;
    for (const Ref<Object>& tank : tanks) {
        tank->get<BTB_TankAIController>()->StopMove();
        Battle::now->Spawn(FX_Explosion_Nucle, flat(tank->position()));
    }
    // From 1 down to 0.2 at 2 per second is 0.4 s of frame time. The scale is shared, so two bases
    // at once get there in about half that.
    for (; timeScale() > slowest; co_await nextFrame())
        setTimeScale(std::max(timeScale() - slowing * frameTime(), slowest));
    co_await seconds(slowTime);
    for (const Ref<Object>& tank : tanks)
        if (holds(enemySpawneds, tank)) {
            tank->get<BTB_TankAIController>()->ContinueMove();
            tank->get<BTB_TankObject>()->setCurrentHealth(0);
        }
    for (; timeScale() < nearlyNormal; co_await nextFrame())
        setTimeScale(timeScale() + slowing * frameTime());
    setTimeScale(1);
}

// ---- The child's base

void BTB_BasePlayer::created() {
    BTB_BaseController::created();
    lives = int_base_health;
    Battle::now->OnStateGameStart.add(*this, [this] { Inital(); });
    Battle::now->playerDead.add(*this, [this] {
        // Looks at lives before one is taken: with 3, three deaths bring the tank back and leave
        // 0. The fourth passes -1, which ends the game.
        if (lives > 0 && !isDead) respawn();
        setCurrent_base_health(lives - 1);
    });
}

void BTB_BasePlayer::Inital() {
    // The last stage may have ended with this star, which fell after all else was set up again.
    BTB_BaseController::Reset();
    showWalls(breakable);
    player->object().setOn(false);
    hearthUI->Inital(lives);
    respawn();
}

Routine BTB_BasePlayer::respawn() {
    const Vec2 place = flat(spawnPoint->position());
    Battle::now->Spawn(FX_Spawn, place);
    co_await seconds(spawnTime);
    if (isDead) co_return;
    player->object().setPosition(place);
    player->object().setOn(true);
    player->StartActiveShield(spawnShield);
}

void BTB_BasePlayer::setCurrent_base_health(int value) {
    // The display takes the difference. At 5 of 5, a value of 6 changes nothing; at 0, a value of
    // -1 leaves lives at 0 and signals gameOver.
    if (value >= 0 && value <= max_base_health) hearthUI->AddSccore(value - lives);
    lives = std::clamp(value, 0, max_base_health);
    if (value < 0) Battle::now->gameOver();
}

void BTB_BasePlayer::DestroyBase() {
    isDead = true;
    Battle::now->playerBaseDead();
    Battle::now->gameOver();
}

void BTB_BasePlayer::ActiveBlockWall(float timeAlive) {
    if (isDead) return;
    FX_ShieldActive->setOn(false);
    FX_ShieldActive->setOn(true);
    wallEnds = std::max(wallEnds, gameTime() + timeAlive);
    // One wall() at a time. Later pickups just move wallEnds, which the running routine watches.
    if (!std::exchange(hasWall, true)) wall();
}

Routine BTB_BasePlayer::wall() {
    // Loops because a pickup during the final flashing moves wallEnds on, and the walls must then
    // be raised again.
    while (gameTime() < wallEnds) {
        co_await ChangeToBlockWall();
        co_await until([this] { return gameTime() >= wallEnds; });
        co_await ChangeToBrickWall();
    }
    hasWall = false;
}

void BTB_BasePlayer::Reset() {
    stopRoutines();
    // A wall() stopped midway can't clear this itself; left true, no later pickup would raise the
    // walls.
    hasWall = false;
    wallEnds = 0;
    BTB_BaseController::Reset();
    showWalls(breakable);
    if (Battle::now->gameState != BTB_GAME_STATE::GameOver)
        return;  // after a win the tank stays to celebrate
    player->object().setOn(false);
    // Reached only after GameOver, so lives carry over from a won stage.
    setCurrent_base_health(int_base_health);
}

}  // namespace shooting::tank_battle
