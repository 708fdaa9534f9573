#include "games/reaction/penguin_adventure/monsters.h"

#include "engine/base/heading.h"
#include "engine/physics/events.h"
#include "engine/physics/search.h"

namespace reaction::penguin_adventure {
namespace {
constexpr float bounceForce = 300;
constexpr float turnReach = 0.45f, groundBelow = 2;
constexpr float squashed = 0.2f;
constexpr float bossPull = 0.3f;  // of the way that is left, in each step

PA_GameManager& game() { return *PA_GameManager::instance; }
}  // namespace

// ---- What they share

void Monster::overlapEnter(const Overlap& overlap) {
    if (!isPlayer(overlap) || !overlap.mine.trigger || harmless() || object().doomed()) return;
    if (!game().playing()) return;
    PA_SoundManager::PlaySfx(soundDead);
    game().earn(scoreRewarded);
    penguin().push({0, bounceForce});
    stomped();
}

void Monster::contactEnter(const Contact& contact) {
    if (!isPlayer(contact) || harmless() || object().doomed()) return;
    touched();
    game().GameOver();
}

void Monster::vanish() {
    copy(deadFx, object().position());
    destroy(Ref<Object>(object()));
}

void Monster::stomped() { vanish(); }

// ---- Walking

void PA_MonsterWalk::started() { speedWalk = -speed; }

void PA_MonsterWalk::physicsStep() {
    const ColliderSearch solid{.layers = LayerTurn};
    const Vec2 here = flat(object().position());
    Body& body = *get<Body>();
    if (!isDead) {
        body.velocity.x = object().right().x * speedWalk / stepTime();
        if (castRay(here, {direction, 0}, turnReach, solid)) {
            direction = -direction;
            speedWalk = -speedWalk;
            const Vec3 size = object().localScale();
            object().setLocalScale({-size.x, 1, 1});
        }
    }
    const ColliderSearch ground{.layers = LayerTurn, .triggers = false};
    if (const auto hit = castRay(here, {0, -1}, groundBelow, ground); hit && hit->normal != Vec2(0))
        object().setAngles({0, 0, angleOf(hit->normal) - 90});
}

void PA_MonsterWalk::touched() {
    isDead = true;
    get<Body>()->type = BodyType::fixed;
}

void PA_MonsterWalk::stomped() {
    touched();
    for (Ref<Collider>& part : object().getAll<Collider>()) part->setOn(false);
    object().setLocalScale({object().localScale().x, squashed, 1});
    after(dieDelay, [this] { vanish(); });
}

// ---- Hanging

void PA_MonsterIV::lateFrame() { line->points = {linePoint->position(), object().position()}; }

void PA_DetectMonsterFalling::overlapEnter(const Overlap& overlap) {
    if (!isPlayer(overlap) || object().doomed()) return;
    PA_SoundManager::PlaySfx(soundShowUp);
    if (monsterIV) monsterIV->type = BodyType::dynamic;
    destroy(Ref<Object>(object()));
}

// ---- Leaping

void PA_MonsterFish::Attack() {
    object().rotate({0, 0, -rotate});
    leapsAt = gameTime() + delayAttack;
    after(delayAttack, [this] {
        PA_SoundManager::PlaySfx(soundAttack);
        isAttack = true;
        get<Body>()->type = BodyType::dynamic;
        get<Body>()->addForce(-flat(object().right()) * jumpForce);
    });
}

void PA_MonsterFishDetect::overlapEnter(const Overlap& overlap) {
    if (!isPlayer(overlap) || object().doomed()) return;
    if (monster) monster->Attack();
    destroy(Ref<Object>(object()));
}

Vec2 PA_MonsterFish::leap() const {
    const float angle = radians(180 - rotate);
    return Vec2(std::cos(angle), std::sin(angle)) * jumpForce * stepTime() / get<Body>()->mass;
}

std::optional<float> PA_MonsterFish::untilLeap() const {
    return leapsAt ? std::optional(float(*leapsAt - gameTime())) : std::nullopt;
}

// ---- In pipes, in the air and in bushes

void PA_MonsterPipe::contactEnter(const Contact& contact) {
    if (isPlayer(contact)) game().GameOver();
}

void PA_EnemyBullet::physicsStep() {
    if (!isStop) object().move(object().right() * -speed);
}

void PA_MonsterBlock::overlapEnter(const Overlap& overlap) {
    if (!isPlayer(overlap) || !on()) return;
    if (isSurprise) PA_SoundManager::PlaySfx(soundShowUp);
    BlockMonster->setOn(true);
    BlockEyes->setOn(false);
    get<BoxCollider>()->setOn(false);
    setOn(false);
}

Routine PA_MonsterEyes::blink() {
    for (;;) {
        rend->setOn(true);
        co_await seconds(open);
        rend->setOn(false);
        co_await seconds(close);
    }
}

// ---- The boss

void PA_Boss::started() { attack(); }

void PA_Boss::frame() {
    const Vec3 way = penguin().object().position() - eyes->position();
    eyes->setAngles({0, 0, angleOf(way)});
}

void PA_Boss::physicsStep() {
    const float goal = penguin().object().position().x + offsetPlayer;
    object().move({(goal - object().position().x) * bossPull, 0, 0});
}

Routine PA_Boss::attack() {
    for (;;) {
        co_await seconds(randomFloat(minAttackTime, maxAttackTime));
        if (!game().playing()) co_return;
        PA_SoundManager::PlaySfx(soundDrop);
        copy(Monsters[size_t(randomInt(0, int(Monsters.size())))], dropMonsterPoint->position());
    }
}

}  // namespace reaction::penguin_adventure
