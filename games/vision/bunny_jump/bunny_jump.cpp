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
        co_await seconds(spawnInterval);
        GetProduck();
        spawnInterval = std::max(shortestInterval, spawnInterval - intervalStep);
    }
}

void BunnyHManager::GetProduck() { Products.take(); }

void BunnyHManager::ButJump() {
    if (!_isJump && !_isDown) jump();
}

Routine BunnyHManager::jump() {
    _isJump = true;
    playOnce(jumpSound);
    co_await moveTo(object(), Axis::y, jumpHeight, halfJumpSeconds).ease(Ease::OutQuad);
    co_await moveTo(object(), Axis::y, restHeight, halfJumpSeconds).ease(Ease::InQuad);
    _isJump = false;
}

void BunnyHManager::ButSquatDown() {
    if (_isJump || _isDown) return;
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

void BunnyHManager::passed() {
    if (!inPlay()) return;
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

void BunnyHManager::ended(bool) { ShopPanel->earn(Score()); }

void BunnyHProduct::enabled() {
    const int kind = randomInt(0, int(SpritesPro.size()));
    picture->picture = SpritesPro[kind];
    picture->color = randomEyeColor();
    object().setPosition(Vec2(Manager->Wide, kind == 0 ? hangingHeight : standingHeight));
    Spend = Manager->Spend;
    scaleTo(picture->object(), Axis::x, 1, entrySeconds).from(0.0f);  // half of it is in view at once
}

void BunnyHProduct::frame() {
    if (!Manager->IsPause()) object().move({-Spend * frameTime(), 0, 0});
}

void BunnyHProduct::overlapEnter(const Overlap& overlap) {
    if (overlap.other.name == "Score") return Manager->passed();
    if (overlap.other.name == "Player") Manager->hit();
    object().setOn(false);
}

}  // namespace vision::bunny_jump
