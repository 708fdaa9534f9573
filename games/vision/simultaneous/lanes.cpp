/*
 * Moves a figure between the lanes and lets scenery pass and start over.
 */
#include "games/vision/simultaneous/lanes.h"

#include "games/vision/simultaneous/simultaneous_vision_ui.h"

namespace vision {

namespace {
constexpr float followSeconds = 0.1f;
}  // namespace

void LanePlayer::MoveUPDown(bool isUp) {
    const float step = isUp ? laneGap : -laneGap;
    // From 1.5 a step up would reach 3, beyond the limit of 2.25.
    if (std::abs(object().position().y + step) > laneGap * 1.5f) return;
    object().move({0, step, 0});
    // Cancels the jump for the eye, so the looks slide over from the old lane.
    looks->move({0, -step, 0});
    moveLocalTo(*looks, Axis::y, 0, followSeconds).ease(Ease::OutQuad).alone();
    playOnce(stepSound);
}

void LanePlayer::rejoice() { punchScale(*looks, Vec3(0.2f), 0.35f, 5); }
void LanePlayer::flinch() { punchTurn(*looks, {0, 0, 20}, 0.4f); }

void PassingScenery::frame() {
    if (!game) game = findOne<SimultaneousVisionUI>();
    if (game->IsPause()) return;
    Vec3 place = object().localPosition();
    // With a period of 4, -4.1 becomes -0.1.
    place.x = std::fmod(place.x - speed * frameTime(), period);
    object().setLocalPosition(place);
}

}  // namespace vision
