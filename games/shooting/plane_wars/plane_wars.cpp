/*
 * Runs a round of plane wars: created() sets up pools and the timetable of enemies, begin() resets
 * the points and readies the plane, and the planes then call in to fire, explode, score and end
 * the round. Enemies, bullets and explosions are drawn from pools under PerfabManager.
 */
#include "games/shooting/plane_wars/plane_wars.h"

#include "engine/base/names.h"
#include "games/kit/played_with.h"

namespace shooting::plane_wars {

namespace {
constexpr float boomTime = 1.2f;
constexpr float headsetView = 2, headsetMore = 1;  // an eye sees so much more above and below
const Pool::Rules asTheyAre{.restore = false, .cloneNames = false};
}  // namespace

void PlaneWars_GameManager::created() {
    booms = Pool(Boom, PerfabManager, asTheyAre);
    comeEvery(Enemy1, 1, 4);
    comeEvery(Enemy2, 2, 8);
    comeEvery(Enemy3, 3, 15);
    comeEvery(Boss1, 15, 30);
    comeEvery(Boss2, 60, 90);
}

// From the scene's start on; those that are due before play begins are lost.
void PlaneWars_GameManager::comeEvery(const Ref<Object>& enemy, float first, float period) {
    enemies.emplace_back(enemy, PerfabManager, asTheyAre);
    // Keeps the number of the pool, not a reference: the vector moves its pools as it grows, which
    // would leave a reference dangling.
    every(first, period, [this, kind = enemies.size() - 1] {
        if (running()) enemies[kind].take();
    });
}

void PlaneWars_GameManager::begin(int level) {
    showScore(points = 0);
    planeWars->StartInit(level);
}

Vec2 PlaneWars_GameManager::halfView() const {
    const Vec2 half = mainCamera()->halfSize();
    return inHeadset() ? Vec2(half.x, headsetView * half.y + headsetMore) : half;
}

void PlaneWars_GameManager::BulletFire(const Object& point, PlaneWars_BullettType type, Ref<Object> bullet) {
    // Made at the first shot of this type; later shots get the same pool, whatever bullet they
    // pass.
    Pool& pool = bullets.try_emplace(type, bullet, PerfabManager, asTheyAre).first->second;
    pool.take([&](Object& one) {
        // The name tells friend from foe: by it a bullet picks its direction and an enemy knows
        // what hits it.
        one.name = enumNames<PlaneWars_BullettType>[size_t(type)];
        one.setPosition(point.position());
    });
}

void PlaneWars_GameManager::TransBoom(Vec3 point) {
    booms.giveBackAfter(booms.take(point), boomTime);
    playOnce(BoomClip);
}

void PlaneWars_GameManager::AddScore(int score) { showScore(points += score); }

void PlaneWars_GameManager::GameOver() {
    playOnce(pick(LoseCliplist));
    end(points);
}

}  // namespace shooting::plane_wars
