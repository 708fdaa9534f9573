/*
 * Steers the rocket between whole-numbered lanes and lets the camera follow it a little. Input
 * changes the lane at once, while the position catches up in later frames, from startPos to
 * endPos. Pausing works on two sides: a flag stops the rocket, and the static speed of the rows is
 * set to 0.
 */
#include "games/jump/space_adventure/rocket.h"

#include <algorithm>

#include "core/state/local_prefs.h"
#include "core/tools/input_tool.h"
#include "engine/world/time.h"
#include "engine/world/tween.h"
#include "games/jump/space_adventure/space_adventure.h"

namespace jump::space_adventure {

namespace {
constexpr const char* partKey = "SpaceAdventureSkin";
constexpr float immediate = 2;  // as changeLanesSpeed
constexpr float lean = 16, leanTime = 0.3f;
constexpr float mostLean = 0.25f;  // of the camera
}  // namespace

void SpaceAdventureRocketController::enabled() {
    head();
    // The rows' speed is static and still 0 after a game that ended in Pause(), so each start has
    // to set it again.
    UpdateObstaclesSpeed(speed);
    const int part = std::clamp(LocalPrefs::GetInt(partKey), 0, parts->childCount() - 1);
    for (int i = 0; i < parts->childCount(); i++) parts->child(i).setOn(i == part);
}

void SpaceAdventureRocketController::frame() {
    if (paused || !game->running()) return;
    if (object().position() != endPos && changeLanesSpeed != 0) {
        // Speed 2 gives 0 seconds, hence the whole way in one frame; 1 gives 0.1 seconds. Speed 0
        // is kept out above and leaves the rocket where it is.
        const float time = (immediate - changeLanesSpeed) / 10;
        duration += frameTime();
        const float part = time > 0 ? std::min(duration / time, 1.0f) : 1;
        object().setPosition(startPos + (endPos - startPos) * part);
    }
    if (InputTool::LeftArrowDown()) move(false);
    if (InputTool::RightArrowDown()) move(true);
}

void SpaceAdventureRocketController::move(bool toTheRight) {
    const float outermost = spawner->randomizeObstaclesXOffest;
    if (paused || (toTheRight ? float(lane) >= outermost : float(lane) <= -outermost)) return;
    lane += toTheRight ? 1 : -1;
    // Starts from the present position, not the old lane, so a second hop in mid-flight goes on
    // without a jump.
    head();
    playOnce(moveSound);
    punchTurn(*looks, {0, 0, toTheRight ? -lean : lean}, leanTime, 4, 0.5f);
}

void SpaceAdventureRocketController::head() {
    startPos = object().position();
    endPos = {float(lane), startPos.y, startPos.z};
    duration = 0;
}

void SpaceAdventureRocketController::Pause() {
    paused = true;
    UpdateObstaclesSpeed(0);
}

void SpaceAdventureRocketController::Resume() {
    paused = false;
    UpdateObstaclesSpeed(speed);
}

void SpaceAdventureRocketController::UpdateObstaclesSpeed(float speed) {
    SpaceAdventureObstaclesLine::speed = speed;
}

void SpaceAdventureCameraController::lateFrame() {
    const float rocket = target->position().x;
    Vec3 place = object().position();
    // The limit is checked before the step and only on the rocket's side, so the camera can still
    // swing back across the middle.
    if ((rocket < 0 && place.x > -mostLean) || (rocket > 0 && place.x < mostLean) || rocket == 0)
        place.x += (rocket + offset.x - place.x) * std::clamp(smoothSpeed * frameTime(), 0.0f, 1.0f);
    object().setPosition(place);
}

void SpaceAdventureLoadBar::frame() { object().rotate({0, 0, progress * 60 * frameTime()}); }

}  // namespace jump::space_adventure
