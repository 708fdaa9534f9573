/*
 * Keeps the camera rig on the aeroplane after the frame's movement, easing its turn and then
 * aiming the pivot.
 */
#include "games/jump/free_flight/auto_cam.h"

namespace jump::free_flight {

namespace {
constexpr float lookAhead = 22, lookUp = 1.4f;  // units
constexpr float nod = 0.45f;                    // of the aeroplane's climb
constexpr float jump = 6;                       // further than that in one frame it was brought back
}  // namespace

void AutoCam::lateFrame() {
    if (!target) return;
    const Vec3 place = target->position(), nose = target->forward();
    const Quat goal = turnAlong({nose.x, nose.y * nod, nose.z}, {0, 1, 0}, object().turn());
    // At 20 units a second a frame covers about a third of a unit, so 6 means a reset, and the
    // view turns at once.
    const bool brought = before && glm::length(place - *before) > jump;
    before = place;
    object().setPosition(place);
    // The exponential makes the easing independent of the frame rate.
    object().setTurn(brought ? goal
                             : mixRound(object().turn(), goal, 1 - std::exp(-turnSpeed * frameTime())));
    look();
}

void AutoCam::look() {
    if (target && pivot)
        pivot->lookAt(target->position() + Vec3(0, lookUp, 0) + object().forward() * (lookAhead * ahead));
}

}  // namespace jump::free_flight
