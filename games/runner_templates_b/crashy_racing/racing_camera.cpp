/*
 * Follows the racing car at the distance that the scene was built with, shakes at the crash and
 * then closes in on the wreck. `started` takes the measures that all later frames rely on.
 * `lateFrame` moves first, then shakes, then zooms, since the shake comes on top of the smoothed
 * place.
 */
#include "games/runner_templates_b/crashy_racing/racing_camera.h"

#include "engine/base/random.h"
#include "engine/draw/camera.h"
#include "games/runner_templates_b/crashy_racing/racing_game.h"

namespace runner_templates_b::crashy_racing {

namespace {
constexpr float wreckSmoothTime = 0.5f;
constexpr float zoomEachFrame = 2, tiltEachFrame = 0.8f;  // degrees; the tilt for a whole picture's height
}  // namespace

void RAC_CameraController::started() {
    place = object().position();
    Vec3 player = playerTransform->object().position();
    originalDistance = place - player;
    defaultPlayerInViewport = get<Camera>()->toPart(player).y;
    RAC_PlayerController::PlayerDied.add(*this, [this] { currentShakeDuration = shakeDuration; });
}

void RAC_CameraController::lateFrame() {
    const RAC_GameManager& game = *playerTransform->game;
    Vec3 goal = playerTransform->look->object().position() + originalDistance;
    // After the crash it goes on only if the game wants it, and more softly.
    if (game.playing() || game.cameraAlwaysfollowPlayer)
        place =
            smoothTowards(place, goal, velocity, game.playing() ? smoothTime : wreckSmoothTime, frameTime());
    // Sideways there is no lag while racing; the smoothing is left to height and distance.
    if (game.playing()) place.x = goal.x;
    // Starting from `place` in each frame drops the last frame's shake, so the shakes don't add
    // up.
    object().setPosition(place);
    if (currentShakeDuration > 0) {
        object().move(randomInBall() * shakeAmount);
        currentShakeDuration -= frameTime() * decreaseFactor;
    }
    if (game.GameState() == RAC_GameState::GameOver) ZoomIn();
}

void RAC_CameraController::ZoomIn() {
    Camera& camera = *get<Camera>();
    // Narrows by 2 degrees a frame, from 60 to 40 in ten frames. Only then does it tilt.
    if (camera.fieldOfView > zoomInFov) {
        camera.fieldOfView -= zoomEachFrame;
        return;
    }
    // The tilt shrinks with the error: 0.1 of the picture's height gives 0.08 degrees in a frame,
    // and it rests once the car stands as high as at the start.
    float lower = defaultPlayerInViewport - camera.toPart(playerTransform->object().position()).y;
    object().rotate({tiltEachFrame * lower, 0, 0});
}

}  // namespace runner_templates_b::crashy_racing
