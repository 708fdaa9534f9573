/*
 * Swings single balls across the road and pays out coins that are collected.
 */
#include "games/endless_runners/curvy_path/curvy_things.h"

namespace endless_runners::curvy_path {

namespace {
constexpr float swingSpeed = 5;
}  // namespace

void CurvyPath_BallController::swing(float way) {
    move = true;
    // Half the way, because 1 - cos runs from 0 to 2: for -30 it is -15, and x ends 30 to the left
    // when counter reaches pi.
    velocity = way / 2;
    from = object().position().x;
    counter = 0;
}

void CurvyPath_BallController::frame() {
    if (!move) return;
    counter += swingSpeed * frameTime();
    Vec3 place = object().position();
    place.x = from + velocity * (1 - std::cos(counter));
    object().setPosition(place);
}

void CurvyPath_CoinController::collect() {
    if (stop) return;
    curvyPath().addCoins(1);
    auto& sounds = *CurvyPath_SoundManager::Instance;
    sounds.PlaySound(sounds.coin);
    GoUp({});
}

}  // namespace endless_runners::curvy_path
