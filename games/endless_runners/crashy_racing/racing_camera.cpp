/*
 * Holds the race camera at its goal's x while the game is playing, and at game over narrows the
 * field of view before tilting the wreck back to the picture height the car had at the start.
 */
#include "games/endless_runners/crashy_racing/racing_camera.h"

#include "engine/draw/camera.h"

namespace endless_runners::crashy_racing {

namespace {
constexpr float wreckSmoothTime = 0.5f;
constexpr float zoomSpeed = 120, tiltSpeed = 48;  // degrees a second; the tilt for a whole picture's height
}  // namespace

void RAC_CameraController::started() {
    RunnerCamera::started();
    defaultPlayerInViewport = get<Camera>()->toPart(playerTransform->position()).y;
    RAC_PlayerController::PlayerDied.add(*this, [this] {
        Shake();
        smoothTime = wreckSmoothTime;
    });
}

void RAC_CameraController::lateFrame() {
    if (game->playing()) place.x = goal().x;
    RunnerCamera::lateFrame();
    if (game->GameState() == RAC_GameState::GameOver) ZoomIn();
}

void RAC_CameraController::ZoomIn() {
    Camera& camera = *get<Camera>();
    if (camera.fieldOfView > zoomInFov) {
        camera.fieldOfView = std::max(camera.fieldOfView - zoomSpeed * frameTime(), zoomInFov);
        return;
    }
    // Standing at 0.3 at first and 0.5 now gives -0.2, a turn of -9.6 degrees a second that slows
    // as the gap closes.
    float lower = defaultPlayerInViewport - camera.toPart(playerTransform->position()).y;
    object().rotate({tiltSpeed * lower * frameTime(), 0, 0});
}

}  // namespace endless_runners::crashy_racing
