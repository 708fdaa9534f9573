#include "games/shooting/plane_wars/plane_wars.h"

#include "engine/base/names.h"
#include "engine/world/time.h"
#include "games/kit/game_shell.h"
#include "games/kit/in_world.h"
#include "games/kit/played_with.h"

namespace shooting::plane_wars {

namespace {
constexpr float boomTime = 1.2f;
constexpr float bubbleTime = 10;
constexpr float headsetView = 2, headsetMore = 1;  // an eye sees so much more above and below
constexpr int wonFrom = 10, wonAimed = 3;          // points, and planes that were not shot down by chance
constexpr float helpAfter = 1, remindAfter = 6;    // seconds of play, seconds in which the child does nothing
constexpr float aimTime = 2;                       // seconds after it steered
constexpr float beside = 1.5f, ahead = 4.5f;       // units around the plane in which something may hit it
constexpr float below = 0.5f;                      // units beside an enemy from which a shot hits it
constexpr float steps[] = {0, -2, 2, -4, 4};       // out of the way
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
    every(first, period, [this, kind = enemies.size() - 1] {
        if (running()) enemies[kind].take();
    });
}

void PlaneWars_GameManager::begin(int level) {
    points = aimed = 0;
    played = idle = 0;
    showScore(0);
    planeWars->StartInit(level);
    round.add(after(bubbleTime, [this] { planeWars->leaveBubble(); }));
}

void PlaneWars_GameManager::frame() {
    if (running()) showTheWay();
}

Vec2 PlaneWars_GameManager::halfView() const {
    const Vec2 half = mainCamera()->halfSize();
    return inHeadset() ? Vec2(half.x, headsetView * half.y + headsetMore) : half;
}

void PlaneWars_GameManager::BulletFire(const Object& point, PlaneWars_BullettType type, Ref<Object> bullet) {
    Pool& pool = bullets.try_emplace(type, bullet, PerfabManager, asTheyAre).first->second;
    pool.take([&](Object& one) {
        one.name = enumNames<PlaneWars_BullettType>[size_t(type)];
        one.setPosition(point.position());
    });
}

void PlaneWars_GameManager::TransBoom(Vec3 point) {
    booms.giveBackAfter(booms.take(point), boomTime);
    playOnce(BoomClip);
}

void PlaneWars_GameManager::AddScore(int score) {
    showScore(points += score);
    if (idle < aimTime) aimed++;
}

void PlaneWars_GameManager::GameOver() {
    playOnce(pick(LoseCliplist));
    end(points, points >= wonFrom && aimed >= wonAimed);
}

// ---- The hand

// Nothing comes down there soon, and nothing is in the way.
bool PlaneWars_GameManager::isSafe(float x) const {
    const Vec3 plane = planeWars->object().position();
    const auto isFar = [&](const Ref<Object>& thing) {
        const Vec3 place = thing->position();
        const float above = place.y - plane.y;
        const float start = above < beside ? plane.x : x;
        return place.x < std::min(x, start) - beside || place.x > std::max(x, start) + beside ||
               above > ahead || above < -beside;
    };
    const auto areFar = [&](const Pool& pool) { return std::ranges::all_of(pool.inUse(), isFar); };
    return std::ranges::all_of(enemies, areFar) && std::ranges::all_of(bullets, [&](auto& pool) {
               return pool.first == PlaneWars_BullettType::PlayerBullet || areFar(pool.second);
           });
}

std::optional<float> PlaneWars_GameManager::placeToGo() const {
    const Vec3 plane = planeWars->object().position();
    for (const auto& enemy : enemies[0].inUse()) {
        const Vec3 place = enemy->position();
        if (place.y < halfView().y && isSafe(place.x)) return place.x;
    }
    if (isSafe(plane.x)) return {};
    for (float step : steps)
        if (std::abs(plane.x + step) < halfView().x - beside && isSafe(plane.x + step)) return plane.x + step;
    return {};
}

void PlaneWars_GameManager::showTheWay() {
    idle = planeWars->steers() ? 0 : idle + frameTime();
    played += frameTime();
    const bool needed = aimed < wonAimed ? played > helpAfter : idle > remindAfter;
    const std::optional<float> x = needed ? placeToGo() : std::nullopt;
    if (!x) return hand->hide();
    const Vec3 plane = planeWars->object().position();
    std::vector<HintHand::Spot> way{planeWars->object(), pointOnScreen(Vec2(*x, plane.y))};
    if (withPad() || inHeadset()) {
        if (std::abs(*x - plane.x) < below) return hand->hide();
        way = {*x < plane.x ? *leftSide : *rightSide};
    }
    if (hand->object().on()) hand->aim(std::move(way));
    else hand->trace(std::move(way));
}

}  // namespace shooting::plane_wars
