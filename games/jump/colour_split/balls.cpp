/*
 * Moves the gulls sideways from the mast: a tap sets a speed, and frame() lets velocityX turn it
 * round until the gull is back at 0. Bursts, tumble and leaning are shown on look and puff, so the
 * object itself keeps its height.
 */
#include "games/jump/colour_split/balls.h"

#include "engine/world/tween.h"
#include "games/jump/colour_split/colour_split.h"

namespace jump::colour_split {

namespace {
constexpr float lean = 5;  // degrees for each unit a second
constexpr int clouds = 12, paintDrops = 10;
constexpr float blink = 0.2f;
constexpr float tumble = 400, fallAside = 1.5f, fallDepth = 5, fallTime = 0.8f;
}  // namespace

void CS_PlayerController::Jump() {
    speed = jumpPower;
    playOnce(soundJump);
}

void CS_PlayerController::frame() {
    if (isDead || (out == 0 && speed == 0)) return;
    // With 5 and -5 the speed is used up after one second, some 2.5 units out, and the gull is
    // back after two.
    out = std::min(out + speed * frameTime(), reach);
    speed += velocityX * frameTime();
    if (out <= 0) out = speed = 0;
    object().setPosition({side * out, object().position().y, 0});
    look->setLocalAngles({0, 0, -side * lean * speed});
}

void CS_PlayerController::SetColor(int index) {
    const bool changes = colorIndex != index;
    colorIndex = index;
    // Painted even when the index stays, as begin() sets 0 on gulls that may already have it.
    coloredObject->color = CS_GameController::Instance->colorOf(index);
    if (!changes) return;
    puff->color = coloredObject->color;
    puff->emit(paintDrops);
    scaleTo(*look, 1, blink).from(1.3f).alone();
}

void CS_PlayerController::Die() {
    isDead = true;
    puff->color = Color::white;
    puff->emit(clouds);
    turnBy(*look, {0, 0, -side * tumble}, fallTime);
    moveBy(*look, {side * fallAside, -fallDepth, 0}, fallTime).ease(Ease::InBack);
}

}  // namespace jump::colour_split
