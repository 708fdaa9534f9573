/*
 * Runs a level as one coroutine and keeps its counts. SetUp must come before StartLevel, because
 * the script needs the level number and the stocks filled there. Waves show thieves at intervals
 * and pass extra steps to take(); the last two levels go on to leaders and wait for the BossDead
 * flags, which beaten leaders set. Victory stops the script, stores what was achieved and raises
 * GameOver a little later.
 */
#include "games/shooting/helicopter/controller.h"

#include "core/state/local_prefs.h"
#include "engine/base/format.h"
#include "engine/world/routine.h"
#include "games/kit/holds.h"
#include "games/shooting/helicopter/guns.h"

namespace shooting::helicopter {

namespace {
constexpr float beforeFirst = 3, bossCheck = 2, beforePair = 6.5f, victoryTime = 2;  // seconds
constexpr float effectTime = 2;
constexpr int allFriends = 5, coinWorth = 5;
constexpr int fewerFriendsFrom = 5;  // level
}  // namespace

void Helicopter_HGameController::SetUp(int level, int score) {
    mapLevel = level;
    GetDataScore = score;
    // An empty stock gives nothing, which is how spawn() sees that it must grow. The templates
    // must stand in the order of EnemyKind, as the kind is the index.
    const Pool::Rules rules{.empty = Pool::Empty::giveNothing, .restore = false};
    for (auto& source : {enemyTemplateT1, enemyTemplateT2, enemyTemplateT3})
        enemies.emplace_back(source, enemyHolder, rules).fill(1);
}

void Helicopter_HGameController::StartLevel() { script = play(); }

// ---- What comes

float Helicopter_HGameController::interval(EnemyKind kind) const {
    const float each[] = {things().enemyRespawnT1, things().enemyRespawnT2, things().enemyRespawnT3};
    return each[int(kind)];
}

// Where all are on their way, the stock grows in place of a showing.
bool Helicopter_HGameController::spawn(EnemyKind kind) {
    Pool& pool = enemies[size_t(kind)];
    if (!pool.take()) {
        // The caller's count stays as it is, so waves and volleys try again an interval later.
        pool.fill(1);
        return false;
    }
    enemyAmount++;
    return true;
}

void Helicopter_HGameController::show(const Ref<Object>& enemy) {
    enemy->setOn(true);
    enemyAmount++;
}

Routine Helicopter_HGameController::play() {
    const Level& level = levelScript(mapLevel);
    co_await seconds(beforeFirst);
    if (mapLevel == lastLevel) co_return co_await threeBosses();
    co_await wave();
    co_await bonusCoins();
    if (mapLevel == lastLevel - 1) co_return co_await twoBosses();
    show(level.otherBoss ? normalBoss2 : normalBoss);
}

Routine Helicopter_HGameController::wave() {
    const Level& level = levelScript(mapLevel);
    for (int enemyCount = 0;;) {
        if (spawn(level.main)) enemyCount++;
        // The steps are awaited in place, so a volley or a wait holds back the main thieves until
        // it is over.
        for (const Event& event : level.events)
            if (holds(event.at, enemyCount))
                for (const Step& step : event.steps) co_await take(step);
        co_await seconds(interval(level.main));
        // Equality is enough, as a round adds at most one.
        if (enemyCount == level.phaseLimit) co_return;
    }
}

Routine Helicopter_HGameController::take(Step step) {
    using Does = Step::Does;
    switch (step.does) {
        case Does::sendFriend:
            sendFriend();
            break;
        case Does::showGroup:
            things().bonusCoin[size_t(step.number)]->setOn(true);
            break;
        case Does::showObstacles:
            for (auto& one : things().obstacles) one->setOn(true);
            break;
        case Does::showTowers:
            for (auto& one : things().belvedere) show(one);
            break;
        case Does::extra:
            show(enemies[size_t(step.kind)].all().front());
            break;
        case Does::volley:
            // Three thieves at 1 second each take at least 4 seconds: one interval ahead, then one
            // after each try. A failed spawn costs another try.
            co_await seconds(interval(step.kind));
            for (int count = 0; count < step.number;) {
                if (spawn(step.kind)) count++;
                co_await seconds(interval(step.kind));
            }
            break;
        case Does::showBoss:
            show(BossDead_1 ? normalBoss2 : normalBoss);
            break;
        case Does::wait:
            co_await seconds(step.seconds);
            break;
        case Does::waitAsFor:
            co_await seconds(interval(step.kind));
            break;
    }
}

void Helicopter_HGameController::sendFriend() {
    // There is a single parachutist, so none is sent while he is still out. From level 5 on no
    // more come once parachutistAmount has reached five.
    if (parachutist->on() || (mapLevel >= fewerFriendsFrom && parachutistAmount >= allFriends)) return;
    // With four pictures, level 3 shows number 3, then 0, then 1.
    friendLook->picture = friends[(size_t(mapLevel) + friendsSent++) % friends.size()];
    parachutist->setOn(true);
}

Routine Helicopter_HGameController::bonusCoins() {
    for (auto& group : things().bonusCoin) group->setOn(true);
    co_await seconds(levelScript(mapLevel).bonusPause);
}

// Each comes after a wave of its own.
Routine Helicopter_HGameController::twoBosses() {
    while (!BossDead_1) {
        show(normalBoss);
        co_await seconds(bossCheck);
    }
    co_await wave();
    co_await bonusCoins();
    show(normalBoss2);
}

// Both in the midst of the waves, then both at once, and at last the big one.
Routine Helicopter_HGameController::threeBosses() {
    while (!BossDead_1 || !BossDead_2) {
        co_await wave();
        for (auto& group : things().bonusCoin) group->setOn(true);
    }
    // Cleared before the pair appears, or the loop below would end at once on the flags of the
    // earlier two.
    BossDead_1 = BossDead_2 = false;
    co_await seconds(beforePair);
    show(normalBoss);
    show(normalBoss2);
    while (!BossDead_1 || !BossDead_2) co_await seconds(bossCheck);
    show(bigBoss);
    // Has no end of its own; Victory stops it through stopLevel().
    for (;;) {
        co_await seconds(interval(EnemyKind::T1));
        spawn(EnemyKind::T1);
    }
}

// ---- Points

// Each event counts everything so far once more: a long row of successes is worth most.
void Helicopter_HGameController::UpdateScore() {
    // Three thieves worth 1 each, beaten in turn, add 1, 2 and 3: 6 in all.
    GetDataScore += EnemyBonus + BossBonus + RescueBonus;
    onScore();
}

void Helicopter_HGameController::UpdateCoin() {
    Coin += coinWorth;
    bank().add(coinWorth);
    onCoin();
}

void Helicopter_HGameController::Victory() {
    if (Win || GameOver) return;
    Win = true;
    sounds->chopGoingLoop->stop();
    playOnce(sounds->victory);
    // EndLevel() is not part of script, so this stop does not touch it.
    stopLevel();
    if (parachutistAmount == allFriends) LocalPrefs::SetInt("rescueLvl" + toText(mapLevel), 1);
    // True only if none escaped: spawn() and show() raise enemyAmount, and a beaten thief raises
    // KilledEnemy before Victory is called.
    if (KilledEnemy == enemyAmount) LocalPrefs::SetInt("killAllLvl" + toText(mapLevel), 1);
    EndLevel();
}

Routine Helicopter_HGameController::EndLevel() {
    co_await seconds(victoryTime);
    GameOver = true;
    onLevelEnd();
}

// ---- Stocks

Pool& Helicopter_HGameController::poolOf(const Ref<Object>& source, const Ref<Object>& holder) {
    // The stock is built at the first call for a source, with the holder given then. A map keeps
    // its entries in place, so the reference stays valid when more stocks are added.
    return pools.try_emplace(source.get(), source, holder).first->second;
}

Ref<Object> Helicopter_HGameController::shoot(const Ref<Object>& bullet, Vec3 from) {
    return poolOf(bullet, bulletsHolder).take(from);
}

void Helicopter_HGameController::CreateEffect(const Ref<Object>& source, Vec3 place) {
    Pool& pool = poolOf(source, effectHolder);
    pool.giveBackAfter(pool.take(place), effectTime);
}

void Helicopter_HGameController::SpawnBounty(int amount, Vec3 place) {
    for (int i = 0; i < amount; i++) poolOf(coinTemplate, effectHolder).take(place);
}

}  // namespace shooting::helicopter
