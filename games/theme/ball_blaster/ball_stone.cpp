#include "games/theme/ball_blaster/ball_stone.h"

#include "core/tools/utility_tool.h"
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/physics/physics.h"
#include "games/kit/glasses.h"
#include "games/theme/ball_blaster/ball_blaster.h"
#include "games/theme/ball_blaster/ball_coin.h"
#include "games/theme/ball_blaster/ball_player.h"

namespace theme::ball_blaster {

namespace {
constexpr float hitSize = 1.08f, hitSeconds = 0.12f;
constexpr Vec3 landingSquash{1.15f, 0.85f, 1};
constexpr float landingSeconds = 0.25f, appearSeconds = 0.25f, splinterSeconds = 1;

Ball_GameManager& game() { return *Ball_GameManager::Instance; }
}  // namespace

// ---- A stone

void Ball_Stone::created() {
    look->picture = pick(game().SkinSprites);
    scaleTo(look->object(), 1.0f, appearSeconds).from(0.5f);
    if (!behindGlasses()) return;
    splinters->color = look->color = randomEyeColor();
    _hpText->color = Color::black;
    _hpText->outline = 0;
}

void Ball_Stone::DisableMovement() {
    endTweens(object());
    get<Collider>()->trigger = true;
    Ref<Body> body = get<Body>();
    body->type = BodyType::kinematic;
    body->velocity = {0, 0};
    body->spin = 0;
}

void Ball_Stone::EnableMovement() {
    get<Collider>()->trigger = false;
    Ref<Body> body = get<Body>();
    body->type = BodyType::dynamic;
    body->velocity = _startFlyingVelocity;
}

void Ball_Stone::UpdateHP(int newHP) {
    _hp = newHP;
    _hpText->text = UtilityTool::StringUtility::ToKMB(_hp);
}

void Ball_Stone::overlapEnter(const Overlap& overlap) {
    Ref<Ball_Bullet> bullet = overlap.other.get<Ball_Bullet>();
    if (!bullet || game().IsGameFinished || doomed()) return;
    OnBulletHitEvent(std::min(_hp, bullet->ShootPower));
    UpdateHP(_hp - bullet->ShootPower);
    if (_hp < 1) StoneBroken();
    else scaleTo(look->object(), 1.0f, hitSeconds).from(hitSize).alone();
}

void Ball_Stone::contactEnter(const Contact& contact) {
    if (contact.normal.y < 0.5f) return;
    get<Body>()->velocity.y = std::sqrt(-2 * gravity().y * bounceHeight);
    scaleTo(look->object(), 1.0f, landingSeconds).from(landingSquash).alone();
}

void Ball_Stone::DropChildStones() {
    for (auto& child : _childStones) {
        child->object().setParent({});
        child->object().setOn(true);
        child->EnableMovement();
    }
}

void Ball_Stone::StoneBroken() {
    DropChildStones();
    for (auto& coin : _coins) coin->ThrowThisCoin();
    splinters->object().setParent({});
    splinters->object().setOn(true);
    destroyAfter(splinters->object(), splinterSeconds);
    playOnce(_crashClip);
    OnBrokenEvent();
    destroy(object());
}

// ---- Their supply

void Ball_StoneGenerator::started() {
    game().GameStartedEvent.add(*this, [this] { OnGameStarted(); });
}

void Ball_StoneGenerator::OnGameStarted() {
    toughen();
    spawnNext();
}

void Ball_StoneGenerator::OnStoneBroken() {
    _brokenStonesCount++;
    _stoneCountInScene--;
    toughen();
    if (_stoneCountInScene <= _maxStoneCountInScene) spawnNext();
}

void Ball_StoneGenerator::toughen() {
    _startGeneratedStoneHP =
        grownHP(_startGeneratedStoneHP, _brokenStonesCount, _player->_shootPower, _player->_shootSpeed);
}

void Ball_StoneGenerator::spawnNext() {
    if (_smallStoneSpawnedCount <= _smallStoneCount) {
        _smallStoneSpawnedCount++;
        SpawnStone(pick(_smallStoneTemplate));
    } else if (_mediumStoneSpawnedCount <= _mediumStoneCount) {
        _mediumStoneSpawnedCount++;
        SpawnStone(pick(_mediumStoneTemplate));
    } else SpawnStone(pick(_bigStoneTemplate));
}

void Ball_StoneGenerator::SpawnStone(const Ref<Ball_Stone>& stoneTemplate) {
    const int way = randomInt(0, int(_startPoints.size()));
    const Vec3 start = _startPoints[way]->position(), goal = _endPoints.at(way)->position();
    Ref<Ball_Stone> stone = copy(stoneTemplate, start);
    enrol(*stone, drawHP(_startGeneratedStoneHP));
    stone->DisableMovement();
    moveTo(stone->object(), goal, glm::distance(start, goal) / _startMovementLerpSpeed).then(*stone, [stone] {
        stone->EnableMovement();
    });
    OnStoneSpawnedEvent(*stone);
}

// With all the stones inside it, each half as tough as the one that it comes out of.
void Ball_StoneGenerator::enrol(Ball_Stone& stone, int hp) {
    _stoneCountInScene++;
    stone.UpdateHP(hp);
    stone.bounceHeight *= bounceFactor;
    stone.OnBrokenEvent.add(*this, [this] { OnStoneBroken(); });
    stone.OnBulletHitEvent.add(game(), [](int damage) { game().BulletHitStone(damage); });
    for (auto& child : stone._childStones) enrol(*child, hp / 2);
}

}  // namespace theme::ball_blaster
