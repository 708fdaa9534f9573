#include "games/vision/can_jump/can_jump.h"

#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "engine/physics/physics.h"
#include "games/kit/glasses.h"
#include "games/kit/name_has.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::can_jump {

namespace {
constexpr float weakestForce = 3, fullForce = 10, forcePerSecond = 30, speedPerForce = 0.75f;
const Vec3 launchDirection{0.4472136f, 0.8944272f, 0};
constexpr float restingSpeed = 0.1f;
constexpr float cameraHeight = 2, cameraDepth = -10;
constexpr float tileWidth = 0.28f, floorHeight = 1.14f, colliderInset = 0.2f;
constexpr int fewestTiles = 6, mostTiles = 11;
constexpr float canHeight = 2, keptBehindView = 4;
constexpr float canRise = 1.5f, canFlightSeconds = 0.3f;
}  // namespace

void GTCansManager::GameStart() {
    // One eye gets the character, the other what it is after.
    const auto [own, other] = eyeColorPair();
    Sprite& character = *PlayerSpr->getBelow<Sprite>();
    character.picture = ShopPanel->inPlay().Sprite.at(0);
    character.color = own;
    firstFloor->color = canColor = other;

    _nowPos = _wide = viewCorner().x;
    firstFloor->size = {2 * _wide, floorHeight};
    Floors = Pool(Floor);
    Cans = Pool(Can);
    thorns = Pool(BigThorn);
}

void GTCansManager::frame() {
    CameraPos->setPosition(Vec3(object().position().x, cameraHeight, cameraDepth));
    const Press press = inPlay() ? finger.read() : Press();
    if (press.down) _force = 0;
    if (press.held) _force = std::min(_force + forcePerSecond * frameTime(), fullForce);
    if (press.up) OnPointerUp();
    PlayerSpr->setLocalScale({1, press.held ? 1 - _force / forcePerSecond : 1, 1});
}

void GTCansManager::OnPointerUp() {
    if (glm::length(RbPlayer->velocity) > restingSpeed) return;
    _force = std::max(_force, weakestForce);
    playOnce(_force == weakestForce ? ClipShort : ClipLong);
    const Vec2 velocity = flat(object().directionToWorld(launchDirection * speedPerForce * _force));
    RbPlayer->velocity = velocity;
    // Counted from the character: each landing is a little off, and that must not add up to a fall.
    const float range = 2 * velocity.x * velocity.y / std::abs(gravity().y);
    FloorCol->setPosition(Vec2(object().position().x + range, FloorCol->position().y));
    SetFlood();
}

void GTCansManager::SetFlood() {
    const float here = object().position().x;
    for (Pool* pool : {&Floors, &Cans, &thorns})
        for (auto& one : pool->inUse())
            if (one->position().x <= here - _wide - keptBehindView) pool->giveBack(one);
    while (_nowPos < here + 2 * _wide) OneFlood();
}

void GTCansManager::OneFlood() {
    const float width = float(randomInt(fewestTiles, mostTiles + 1)) * tileWidth;
    _nowPos += width;
    const float centre = _nowPos - width / 2;
    _isPanel = !_isPanel;

    Ref<Object> piece = Floors.take({centre, 0, 0});
    piece->name = _isPanel ? "Grass" : "Trap";
    piece->get<BoxCollider>()->size = {width - colliderInset, floorHeight};
    Sprite& sprite = *piece->get<Sprite>();
    sprite.picture = GrasesSpr.at(_isPanel ? 0 : 1);
    sprite.color = randomEyeColor();
    sprite.size = {width, floorHeight};

    if (_isPanel) Cans.take({centre, canHeight, 0})->get<Sprite>()->color = canColor;
    else if (randomInt(0, 2) == 0) thorns.take({centre, 0, 0})->getBelow<Sprite>()->color = sprite.color;
}

void GTCansManager::overlapEnter(const Overlap& overlap) {
    if (!inPlay() || !overlap.mine.trigger) return;
    if (nameHas(overlap.other, "Can")) {
        collect(overlap.other);
    } else if (nameHas(overlap.other, "Trap")) {
        playOnce(ClipHurt);
        punchTurn(*PlayerSpr, {0, 0, 20}, 0.5f);
        setBlood(Blood() - 1);
    }
}

void GTCansManager::collect(Object& can) {
    setScore(Score() + 1);
    playOnce(canSound);
    can.get<BoxCollider>()->setOn(false);
    moveBy(can, {0, canRise, 0}, canFlightSeconds).ease(Ease::OutQuad);
    scaleTo(can, 0.1f, canFlightSeconds).ease(Ease::InBack).thenHide();
}

void GTCansManager::ended(bool) { ShopPanel->earn(Score()); }

}  // namespace vision::can_jump
