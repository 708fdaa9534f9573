#include "games/shooting/jet_fire/jet_fire.h"

#include "core/state/local_prefs.h"
#include "engine/base/smoothing.h"
#include "engine/world/single.h"
#include "engine/world/time.h"
#include "games/kit/game_shell.h"
#include "games/shooting/jet_fire/world.h"

namespace shooting::jet_fire {

namespace {
constexpr const char* coinKey = "JetFireCoin";
constexpr float firstObstacle = 3.5f, firstFlyer = 25, firstRunner = 30;  // seconds
constexpr float effectTime = 1;
constexpr int coinEffectCount = 12, explosionCount = 6;

// Never the same one twice at a time. The ends of a list come half as often.
void showAny(const Object& list, int count) {
    const auto& all = list.childList();
    if (std::all_of(all.begin(), all.begin() + count, [](Object* one) { return one->on(); })) return;
    for (;;) {
        Object& one = list.child(rounded(randomFloat(0, float(count) - 0.6f)));
        if (!one.on()) return one.setOn(true);
    }
}
}  // namespace

void JetFireGameController::created() {
    if (!claim(Instance, *this, Newcomer::leaves)) return;
    const Pool::Rules rules{.empty = Pool::Empty::giveNothing, .restore = false};
    coinEffects = Pool(coinEffect, {}, rules);
    coinEffects.fill(coinEffectCount);
    smallExplosions = Pool(smallExplosion, {}, rules);
    smallExplosions.fill(explosionCount);
    bigExplosions = Pool(bigExplosion, {}, rules);
    bigExplosions.fill(explosionCount);
}

void JetFireGameController::begin(int) {
    coinAmount = std::max(LocalPrefs::GetFloat(coinKey), 0.0f);
    coinText->text = toText(coinAmount);
    showScore(0);
    RandomBackGround();
    round.add(StartSpawnObstacle());
    round.add(StartSpawnEnemyFly());
    round.add(StartSpawnEnemyRun());
}

void JetFireGameController::frame() {
    if (shell().overPage->on()) setTimeScale(0);
    if (running()) showScore(pilot->distance());
}

void JetFireGameController::RandomBackGround() {
    const float chance = randomFloat();
    const int hour = chance <= 0.25f                      ? 0
                     : chance >= 0.26f && chance <= 0.5f  ? 1
                     : chance >= 0.51f && chance <= 0.75f ? 2
                                                          : 3;
    for (auto& layer : bgLayers) layer->picture = bgSprite.at(hour);
    for (auto& sprite : lit) sprite->color = bgLights.at(hour);
}

// ---- What comes

Routine JetFireGameController::StartSpawnObstacle() {
    co_await seconds(firstObstacle);
    obstacles->child(0).setOn(true);
}

void JetFireGameController::RespawnObstacle() {
    if (IsRespawnObstacle || !running()) return;
    IsRespawnObstacle = true;
    showAny(*obstacles, 6);
}

Routine JetFireGameController::StartSpawnEnemyFly() {
    co_await seconds(firstFlyer);
    for (;;) {
        co_await seconds(randomFloat(1.7f, 5));
        showAny(*enemiesFly, 14);
    }
}

Routine JetFireGameController::StartSpawnEnemyRun() {
    co_await seconds(firstRunner);
    for (;;) {
        co_await seconds(randomFloat(2.5f, 5));
        showAny(*enemiesRun, 6);
        if (const float chance = randomFloat(); chance >= 0.65f && chance <= 0.8f) showAny(*itemTypes, 6);
        if (const float chance = randomFloat(); chance >= 0.4f && chance <= 0.5f)
            itemTypes->child(6).setOn(true);
    }
}

// ---- What is gained and lost

void JetFireGameController::CreateExplosion(bool small, Vec3 position) {
    Pool& pool = small ? smallExplosions : bigExplosions;
    pool.giveBackAfter(pool.take(position), effectTime);
    playOnce(explosionSound);
}

void JetFireGameController::CreateCoinEffect(Vec3 position) {
    playOnce(coinSound);
    const Ref<Object> effect = coinEffects.take(position);
    if (!effect) return;
    coinEffects.giveBackAfter(effect, effectTime);
    coinAmount += coinPoint;
    LocalPrefs::SetFloat(coinKey, coinAmount);
    coinText->text = toText(coinAmount);
}

void JetFireGameController::UpdatePlayerHP(int amount) {
    playerHPBar->set(std::clamp(playerHPBar->value + float(amount) / 100, 0.0f, 1.0f));
}

}  // namespace shooting::jet_fire
