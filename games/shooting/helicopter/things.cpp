#include "games/shooting/helicopter/things.h"

#include "engine/base/random.h"
#include "engine/physics/body.h"
#include "engine/world/time.h"
#include "games/kit/name_has.h"
#include "games/shooting/helicopter/controller.h"
#include "games/shooting/helicopter/player.h"

namespace shooting::helicopter {

namespace {
constexpr float rocketSpread = 5, bulletSpread = 1.4f;  // above and below the helicopter
constexpr float outOfSight = 12;                        // y, also in a headset
constexpr int fewestCoins = 10, mostCoins = 16;
constexpr Vec2 jumpUp{5.5f, 10}, jumpLeft{6.5f, 9.5f};
}  // namespace

Edges edges() {
    const Camera& camera = *mainCamera();
    const float x = camera.object().position().x, half = camera.halfSize().x;
    return {x - half, x + half};
}

// ---- Bullets

bool Helicopter_BulletMove::isHostile() const { return nameHas(object(), "EBullet"); }

void Helicopter_BulletMove::enabled() {
    const float half = spriteRender->area().size().x / 2;
    endPos = isHostile() ? edges().left - half : edges().right + half;
    if (!isHostile()) return;
    const float spread = nameHas(object(), "ERocket") ? rocketSpread : bulletSpread;
    const Vec2 goal = flat(Helicopter_PlayerController::Instance->object().position()) +
                      Vec2(0, randomFloat(-spread, spread));
    direction = normalized(goal - flat(object().position()));
    object().setAngles({0, 0, signedAngle({1, 0}, direction)});
}

void Helicopter_BulletMove::frame() {
    object().move(deep(direction * speed * frameTime()));
    const Vec3 place = object().position();
    const bool gone = isHostile() ? place.x <= endPos || std::abs(place.y) > outOfSight : place.x >= endPos;
    if (gone) object().setOn(false);
}

// ---- Obstacles and groups of coins

void Helicopter_StuffOnTheRoad::created() {
    sprites = object().getAllBelow<Sprite>(true);
    startPos = object().position().x;
}

void Helicopter_StuffOnTheRoad::enabled() {
    if (!nameHas(object(), "Bonus_")) return;
    const int drawn = randomInt(fewestCoins, mostCoins + 1);
    const int shown = drawn + drawn % 2;  // they stand in pairs
    for (int i = 0; i < int(sprites.size()); i++) sprites[size_t(i)]->object().setOn(i < shown);
}

void Helicopter_StuffOnTheRoad::frame() {
    if (Helicopter_HGameController::Instance->GameOver) return;
    object().move({-speed * frameTime(), 0, 0});
    const float half = sprites.front()->area().size().x / 2;
    if (object().position().x <= edges().left - half * float(sprites.size())) object().setOn(false);
}

void Helicopter_StuffOnTheRoad::disabled() {
    object().setPosition({startPos, randomFloat(lowest, highest), 0});
}

// ---- Coins

void Helicopter_Coin::enabled() {
    const float up = randomFloat(jumpUp.x, jumpUp.y);
    get<Body>()->velocity = {-randomFloat(jumpLeft.x, jumpLeft.y), up};
}

void Helicopter_Coin::frame() {
    if (object().position().y <= endPos) object().setOn(false);
}

}  // namespace shooting::helicopter
