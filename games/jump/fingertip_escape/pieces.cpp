/*
 * Moves the player, enemies, keys and obstacles, and settles what happens when they touch. Enemies
 * and keys share Arrival: their collider stays off until they have faded in, and then arrived()
 * lets an enemy choose its way. Each piece asks the one game manager whether the game runs, and
 * stands still or ignores overlaps if not. Pieces that are done go back to the manager through
 * giveBack.
 */
#include "games/jump/fingertip_escape/pieces.h"

#include "engine/physics/events.h"
#include "games/jump/fingertip_escape/fingertip_escape.h"
#include "games/kit/in_world.h"

namespace jump::fingertip_escape {

namespace {
constexpr float nearEnough = 0.2f;  // to the finger
constexpr float enemySpeed = 0.3f;  // part of the player's
constexpr float behindTheEdge = 1;  // where obstacles set out
constexpr float arriveTime = 1.2f;

using enum FingertipEscapeEnemyType;

FingertipEscapeGameManager& game() { return *FingertipEscapeGameManager::Instance; }
Vec2 placeOf(const Component& piece) { return flat(piece.object().position()); }
void move(const Component& piece, Vec2 speed) { piece.object().move(deep(speed * frameTime())); }

Ref<Obstacle> obstacleOf(const Overlap& overlap) { return overlap.other.getAbove<Obstacle>(); }

bool isBeyond(Vec2 place, Vec2 view) { return std::abs(place.x) > view.x || std::abs(place.y) > view.y; }
}  // namespace

// ---- The player

void Player::frame() {
    if (!game().running()) return;
    // The goal is held inside the view, so a finger beyond the edge cannot lead the player out.
    const Vec2 place = placeOf(*this), goal = glm::clamp(pointerInWorld(), -game().view(), game().view());
    const Vec2 way = goal - place;
    if (glm::length(way) < nearEnough) return;
    object().setPosition(stepTowards(place, goal, speed * frameTime()));
    // A way that is nearly straight up or down keeps the old facing, or the sprite would flip to
    // and fro.
    if (std::abs(way.x) > nearEnough) get<Sprite>()->flipX = way.x < 0;
}

void Player::overlapEnter(const Overlap& overlap) {
    if (!game().running()) return;
    if (overlap.other.get<Enemy>() || obstacleOf(overlap)) game().playerHit();
    else if (overlap.other.get<Pickup>()) game().take(overlap.other);
}

// ---- Enemies and keys

Routine Arrival::arrive() {
    Ref<Collider> collider = get<Collider>();
    collider->setOn(false);
    // Time stands while the game does not run, so a piece cannot finish arriving then.
    for (float time = 0; time < arriveTime; time += game().running() ? frameTime() : 0) {
        pose(time / arriveTime);
        co_await nextFrame();
    }
    pose(1);
    collider->setOn(true);
    arrived();
}

void Arrival::pose(float grown) {
    get<Sprite>()->color.a = grown;
    object().setLocalScale({grown, grown, 1});
}

void Enemy::enabled() {
    // Read anew at each enabling: a player's speed of 5 gives 1.5. An enemy already under way
    // keeps its speed when the level rises.
    speed = game().pace().speed * enemySpeed;
    Arrival::enabled();
}

// A launched one flies past the middle of the view, a little to the side where the player was.
void Enemy::arrived() {
    playOnce(game().audioClips[FingertipEscapeGameManager::enemySetsOff]);
    const Vec2 here = placeOf(*this);
    // 0 degrees gives (0, 1), straight up; 90 gives (−1, 0), to the left.
    if (kind == LauchByAngle) way = {-std::sin(radians(angle)), std::cos(radians(angle))};
    else way = normalized(normalized(placeOf(*game().player) - here) - here);
}

void Enemy::frame() {
    if (!game().running() || !isHere()) return;
    if (kind == Follow) way = normalized(placeOf(*game().player) - placeOf(*this));
    move(*this, way * speed);
    if (kind != Follow && isBeyond(placeOf(*this), game().view() + game().obstacleLength()))
        game().giveBack(object());
}

void Enemy::overlapEnter(const Overlap& overlap) {
    Ref<Enemy> other = overlap.other.get<Enemy>();
    if (!game().running() || kind != Follow || !other) return;
    game().playEffect(FingertipEscapeGameManager::hit, object());
    game().giveBack(object());
}

void Pickup::overlapEnter(const Overlap& overlap) {
    if (!game().running() || !(overlap.other.get<Enemy>() || obstacleOf(overlap))) return;
    game().playEffect(FingertipEscapeGameManager::keyIsLost, object());
    game().giveBack(object());
}

// ---- Obstacles

void Obstacle::setOut(From side, Gap gap, Vec2 view, float speed) {
    const float sign = side == From::left || side == From::bottom ? 1 : -1;
    const bool sideways = side == From::left || side == From::right;
    const Vec2 along = sideways ? Vec2(1, 0) : Vec2(0, 1), across = Vec2(along.y, along.x);
    Speed = along * sign * speed;
    // `along` picks the one side of the view that matters. From the left with a view of (9, 5) it
    // starts at x = −10, with y at the gap's middle.
    object().setPosition(across * gap.middle - along * sign * (view + behindTheEdge));
    object().setAngles({0, 0, sideways ? 0.0f : 90.0f});
    // Counts from the gap's middle to the middle of a half: a gap of 3 and a length of 10 give
    // 6.5, which leaves 1.5 free on each side.
    const float apart = (gap.width + length()) / 2;
    first->object().setLocalPosition({0, apart, 0});
    second->object().setLocalPosition({0, -apart, 0});
}

void Obstacle::frame() {
    if (!game().running()) return;
    move(*this, Speed);
    // It sets out 1 unit beyond the view, so the halves must be longer than that, or it would be
    // given back at the start.
    if (isBeyond(placeOf(*this), game().view() + length())) game().giveBack(object());
}

}  // namespace jump::fingertip_escape
