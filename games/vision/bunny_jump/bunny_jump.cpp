#include "games/vision/bunny_jump/bunny_jump.h"

#include "engine/physics/collider.h"
#include "engine/physics/events.h"
#include "games/kit/glasses.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::bunny_jump {

namespace {
constexpr float restHeight = -2.3f, jumpHeight = 0, halfJumpSeconds = 0.6f;
constexpr float squatDepth = 1;
constexpr float hangingHeight = 5, standingHeight = -1;
constexpr int pointsPerSpeedUp = 5;
constexpr float speedUp = 0.2f;
constexpr float intervalStep = 0.03f, shortestInterval = 1;
// So long before an obstacle arrives the hand shows. A child who follows it then jumps in time, not too soon.
constexpr float jumpHintSeconds = 1.3f, squatHintSeconds = 2.5f;
constexpr float hintTapSeconds = 0.3f;
constexpr float entrySeconds = 0.3f;
enum Pose { inShop, upright, squatting };
}  // namespace

void BunnyHManager::GameStart() {
    speedUpAtFives();  // a score of 0 counts too
    picture->picture = ShopPanel->inPlay().Sprite.at(upright);
    picture->color = randomEyeColor();
    Wide = viewCorner().x;
    Products = Pool(Product);
    round.add(DynamicSpawn());
}

Routine BunnyHManager::DynamicSpawn() {
    for (;;) {
        while (IsPause()) co_await nextFrame();
        co_await seconds(spawnInterval);
        GetProduck();
        spawnInterval = std::max(shortestInterval, spawnInterval - intervalStep);
    }
}

void BunnyHManager::GetProduck() {
    if (!IsPause()) Products.take();
}

void BunnyHManager::ButJump() {
    if (!IsPause() && !_isJump && !_isDown) jump();
}

Routine BunnyHManager::jump() {
    _isJump = true;
    playOnce(jumpSound);
    co_await moveTo(object(), Axis::y, jumpHeight, halfJumpSeconds).ease(Ease::OutQuad);
    co_await moveTo(object(), Axis::y, restHeight, halfJumpSeconds).ease(Ease::InQuad);
    _isJump = false;
}

void BunnyHManager::ButSquatDown() {
    if (IsPause() || _isJump || _isDown) return;
    playOnce(squatSound);
    setSquatting(true);
}

void BunnyHManager::ButSquatUp() {
    if (_isDown) setSquatting(false);
}

void BunnyHManager::setSquatting(bool down) {
    _isDown = down;
    picture->picture = ShopPanel->inPlay().Sprite.at(down ? squatting : upright);
    get<BoxCollider>()->offset.y += down ? -squatDepth : squatDepth;
}

void BunnyHManager::passed(const BunnyHProduct& obstacle) {
    if (!inPlay()) return;
    mastered[obstacle.hangs] = true;
    setScore(Score() + 1);
    playOnce(ClipScore);
    speedUpAtFives();
}

void BunnyHManager::speedUpAtFives() {
    if (Score() % pointsPerSpeedUp == 0) Spend += speedUp;
}

void BunnyHManager::hit() {
    if (!inPlay()) return;
    playOnce(ClipHurt);
    punchTurn(picture->object(), {0, 0, 20}, 0.5f);
    setBlood(Blood() - 1);
}

void BunnyHManager::playFrame() {
    Ref<Object> button = buttonToShow();
    if (std::exchange(shownButton, button) == button) return;
    if (!button) return hand->hide();
    hand->pressTime = button == squatButton ? squatHintSeconds : hintTapSeconds;  // ducking is held
    hand->tap(*button);
}

// The one for the obstacle that is about to arrive, until the child has got past one of its sort.
Ref<Object> BunnyHManager::buttonToShow() const {
    if (mastered[0] && mastered[1]) return {};
    for (auto& one : Products.inUse()) {
        const BunnyHProduct& obstacle = *one->get<BunnyHProduct>();
        const float arrivesIn = (one->position().x - object().position().x) / obstacle.Spend;
        const float hintSeconds = obstacle.hangs ? squatHintSeconds : jumpHintSeconds;
        if (!mastered[obstacle.hangs] && arrivesIn > 0 && arrivesIn < hintSeconds)
            return obstacle.hangs ? squatButton : jumpButton;
    }
    return {};
}

void BunnyHManager::ended(bool) { ShopPanel->earn(Score()); }

void BunnyHProduct::enabled() {
    const int kind = randomInt(0, int(SpritesPro.size()));
    hangs = kind == 0;
    picture->picture = SpritesPro[kind];
    picture->color = randomEyeColor();
    object().setPosition(Vec2(Manager->Wide, hangs ? hangingHeight : standingHeight));
    Spend = Manager->Spend;
    scaleTo(picture->object(), Axis::x, 1, entrySeconds).from(0.0f);  // half of it is in view at once
}

void BunnyHProduct::frame() {
    if (!Manager->IsPause()) object().move({-Spend * frameTime(), 0, 0});
}

void BunnyHProduct::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name == "Score") return Manager->passed(*this);
    if (overlap.other.name == "Player") Manager->hit();
    object().setOn(false);
}

}  // namespace vision::bunny_jump
