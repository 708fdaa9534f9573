/*
 * Runs a round: begin starts the game, the player and a timer that fades the sky from colour to
 * colour, and PlayerDied leads to GameOver.
 */
#include "games/endless_runners/curvy_path/curvy_path.h"

#include "games/endless_runners/curvy_path/curvy_ball.h"
#include "games/endless_runners/curvy_path/curvy_road.h"

namespace endless_runners::curvy_path {

void CurvyPath_GameManager::created() {
    RunnerGame::created();
    CurvyPath_PlayerController::PlayerDied.add(*this, [this] { GameOver(); });
}

void CurvyPath_GameManager::begin(int) {
    StartGame();
    playerController->play();
    round.add(every(timeIndex, [this] { SkyRandColor(); }));
}

// The fog takes the colour of what lies behind.
void CurvyPath_GameManager::SkyRandColor() {
    if (!playing() || SkyColors.empty()) return;
    // With 3 colours an index of 3 goes back to 0. The test for an empty list above also keeps
    // this from dividing by zero.
    colorIndex %= SkyColors.size();
    const Color color = SkyColors[colorIndex++];
    Camera& camera = *mainCamera();
    // Each fade lasts as long as the timer's gap, so one follows on from another.
    round.add(change(camera, camera.background.top, color * color, timeIndex));  // fuller high up
    round.add(change(camera, camera.background.bottom, color, timeIndex));
}

}  // namespace endless_runners::curvy_path
