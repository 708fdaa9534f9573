/*
 * Moves the planes and bullets, each in its own frame(), and settles their collisions. A touch
 * ends the round for the child's plane, while an enemy counts hits by the child's bullets and
 * reports its score at the last. Bullets and explosions are asked of the game manager, which also
 * tells the size of the view and whether play is on. What leaves play is switched off rather than
 * destroyed, which lets the pools bring it back.
 */
#include "games/shooting/plane_wars/planes.h"

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "engine/device/input.h"
#include "engine/physics/events.h"
#include "engine/world/time.h"
#include "games/kit/glasses.h"
#include "games/kit/in_world.h"
#include "games/kit/interval.h"
#include "games/kit/played_with.h"
#include "games/kit/pops.h"
#include "games/kit/random_place.h"
#include "games/shooting/plane_wars/plane_wars.h"

namespace shooting::plane_wars {

namespace {
constexpr float seaTile = 10.8f;                    // units after which the sea's picture repeats
constexpr float padSpeed = 6, padReach = 4.5f;      // units a second, from the middle
constexpr float bossHeight = 2;                     // where it patrols
constexpr float bulletBeyond = 1;                   // the edge of the view
constexpr float bossFrom = 0.3f, bossGrows = 0.5f;  // size, seconds
constexpr const char* levelKey = "PlaneWarsDifficultyDropdown";
constexpr const char* childsBullet = "PlayerBullet";

struct Level {
    int hits;     // that an enemy takes, times its own
    float speed;  // of enemies, too
};
Level levelOf(int difficulty) {
    if (difficulty == 1) return {2, 1.5f};
    if (difficulty == 2) return {3, 2};
    return {1, 1};
}

// One picture for both eyes, each in its own colour.
void dress(Sprite& left, Sprite& right, const Picture& picture) {
    const auto [one, other] = eyeColorPair();
    left.color = one;
    right.color = other;
    left.picture = right.picture = picture;
}
}  // namespace

// ---- The child's plane

void PlaneWars_Player::StartInit(int diff) {
    difficulty = diff;
    dress(*LSpriteRenderer, *RSpriteRenderer, pick(RSprites));
    BgSpriteRenderer->picture = pick(BGSprites);
}

void PlaneWars_Player::frame() {
    if (!gameManager->running()) return;
    Object& sea = BgSpriteRenderer->object();
    // The sea slides down and wraps after one tile: -10.81 becomes -0.01, where the picture looks
    // the same.
    sea.setLocalPosition({0, std::fmod(sea.localPosition().y - seaSpeed * frameTime(), seaTile), 0});
    steer();
    if (intervalOver(timer, FireSpeed)) fire();
}

void PlaneWars_Player::steer() {
    Vec3 place = object().position();
    // Goes part of the way to the finger: with a smoothing of 5 and a frame of 0.02 seconds, a
    // tenth. The clamp keeps a long frame from overshooting.
    if (input.pointer.held)
        place.x += (pointerInWorld().x - place.x) * std::clamp(smoothing * frameTime(), 0.0f, 1.0f);
    if (withPad()) {
        const float stick = InputTool::LeftStick().x;
        // At 4.5 or beyond the plane jumps to the middle, whatever the stick says.
        place.x = std::abs(place.x) < padReach ? place.x + stick * padSpeed * frameTime() : 0;
    }
    object().setPosition(place);
}

void PlaneWars_Player::fire() {
    std::vector<Ref<Object>> points{BulletPoint1};
    if (difficulty == 1) points = {BulletPoint2, BulletPoint3};
    if (difficulty == 2) points = {BulletPoint1, BulletPoint2, BulletPoint3};
    for (auto& point : points) gameManager->BulletFire(*point, PlaneWars_BullettType::PlayerBullet, Bullet);
    playOnce(BulletClip);
}

void PlaneWars_Player::overlapEnter(const Overlap& overlap) {
    if (!gameManager->running()) return;
    gameManager->TransBoom(overlap.other.position());
    overlap.other.setOn(false);
    gameManager->TransBoom(object().position());
    object().setOn(false);
    gameManager->GameOver();
}

// ---- Enemies

void PlaneWars_Enemy::enabled() {
    const Vec2 half = gameManager->halfView();
    const float x = randomFloat(Width - half.x, half.x - Width);
    // Refilled at each appearance, as the hits of the last one used it up.
    bloom = Bloom;
    // Starts above the view: with half.y at 5 and a Height of 1, somewhere from 6 to 10.
    object().setPosition(Vec3(x, isBoss() ? bossHeight : randomFloat(half.y + Height, 2 * half.y), 0));
    if (!isBoss()) return;
    way = eitherWay();
    growIn(object(), bossFrom, bossGrows);
}

// After it was first shown: a copy's first appearance takes the easiest level's hits.
void PlaneWars_Enemy::started() {
    dress(*object().find("Enemy1")->get<Sprite>(), *object().find("Enemy2")->get<Sprite>(),
          pick(isBoss() ? BossList : EnemyList).GreenSkin.at(0));
    const Level level = levelOf(LocalPrefs::GetInt(levelKey));
    // Changes the copy's own values for good, which works because this runs once; in enabled()
    // they would grow with each appearance.
    Bloom *= level.hits;
    Speed *= level.speed;
}

void PlaneWars_Enemy::frame() {
    if (!gameManager->running()) return;
    const Vec2 half = gameManager->halfView();
    Vec3 place = object().position();
    if (isBoss()) {
        // The direction comes from the side it is on, not from a flip: flipping would turn a boss
        // that is far outside back and forth on the spot.
        if (std::abs(place.x) > half.x) way = place.x > 0 ? -1 : 1;
        place.x += way * Speed * frameTime();
    } else {
        place.y -= Speed * frameTime();
        if (place.y < -half.y) return object().setOn(false);
    }
    object().setPosition(place);
    // The timer is asked last, so it doesn't run while the plane is still above the view.
    if (IsFire && place.y < half.y && intervalOver(timer, Timer))
        gameManager->BulletFire(*BulletPoint, BullettType, Bullet);
}

void PlaneWars_Enemy::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name != childsBullet) return;
    overlap.other.setOn(false);
    // The bullet is used up even after the end, but bloom then stays as it is. With bloom at 2 the
    // first hit leaves 1 and returns, and the second scores.
    if (!gameManager->running() || --bloom > 0) return;
    gameManager->AddScore(Score);
    gameManager->TransBoom(object().position());
    object().setOn(false);
}

// ---- Bullets

void PlaneWars_Bullet::frame() {
    const float edge = gameManager->halfView().y + bulletBeyond;
    const float way = object().name == childsBullet ? 1 : -1;
    object().move({0, way * gameManager->BulletFlySpeed * frameTime(), 0});
    // Times way, one test serves both directions: with an edge of 6, a bullet coming down at -6.5
    // gives 6.5 and goes off.
    if (object().position().y * way > edge) object().setOn(false);
}

}  // namespace shooting::plane_wars
