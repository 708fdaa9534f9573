#include "games/endless_runners/curvy_path/curvy_path.h"

#include "engine/device/window.h"
#include "games/endless_runners/curvy_path/curvy_ball.h"
#include "games/endless_runners/curvy_path/curvy_road.h"

namespace endless_runners::curvy_path {

namespace {
constexpr Vec2 swiped{200, 0};  // pixels to each side, as the hand shows it
}  // namespace

void CurvyPath_GameManager::created() {
    RunnerGame::created();
    CurvyPath_PlayerController::PlayerDied.add(*this, [this] { GameOver(); });
}

void CurvyPath_GameManager::begin(int) {
    StartGame();
    playerController->play();
    round.add(every(timeIndex, [this] { SkyRandColor(); }));
}

Gesture CurvyPath_GameManager::gesture() {
    const Vec2 middle(screenSize().x / 2, 200);
    return {middle, middle + swiped, middle - swiped};
}

// The fog takes the colour of what lies behind.
void CurvyPath_GameManager::SkyRandColor() {
    if (!playing() || SkyColors.empty()) return;
    colorIndex %= SkyColors.size();
    const Color color = SkyColors[colorIndex++];
    Camera& camera = *mainCamera();
    round.add(change(camera, camera.background.top, color * color, timeIndex));  // fuller high up
    round.add(change(camera, camera.background.bottom, color, timeIndex));
}

}  // namespace endless_runners::curvy_path
