/*
 * Turns the tower with the sideways movement of a held pointer and rolls the balls along. Before
 * each turn a ray from the ball looks for a wall; if it finds one, the level is set to a fixed
 * stop instead.
 */
#include "games/runners/ball_rescue/turning.h"

#include "engine/device/input.h"
#include "engine/physics/search3d.h"
#include "games/runners/ball_rescue/ball.h"

namespace runners::ball_rescue {

namespace {
constexpr float fastest = 1200;  // pixels a second
constexpr float reachPart = 0.2f, leastReach = 0.4f, mostReach = 2;
constexpr float wallOnLeft = 195, wallOnRight = 160;  // where it stops
}  // namespace

Ref<Object> BallRescueTouchRotate::wallTowards(float side) const {
    const auto found =
        castRay({Ball->position(), {side, 0, 0}}, rightLeftLineDis, {.layers = 1u << wallLayer});
    return found ? Ref<Object>(found->object()) : Ref<Object>();
}

void BallRescueTouchRotate::frame() {
    if (!input.pointer.held || !Ball) return;
    // Limits a fast swipe: at 60 frames a second, 20 pixels count at most.
    const float most = fastest * frameTimeReal();
    const float way = std::clamp(input.pointer.movement.x, -most, most);
    rightLeftLineDis = std::clamp(way * reachPart, leastReach, mostReach);
    if (way == 0) return;
    const bool toRight = way > 0;
    if (const Ref<Object> wall = wallTowards(toRight ? -1.0f : 1.0f)) {
        const float stop = toRight ? wallOnLeft : wallOnRight;
        // Turns by the difference only: a wall at 200 with its stop at 195 moves the level by -5.
        level->setAngles(level->angles() + Vec3(0, stop - wall->angles().y, 0));
        return;
    }
    // At a speed of 0.7, 10 pixels to the right take 7 degrees off the angle.
    target->setLocalAngles(target->localAngles() - Vec3(0, way * speed, 0));
    RotateBall(way);
}

void BallRescueTouchRotate::RotateBall(float inputX) {
    for (const auto& ball : rotateBalls)
        if (ball) ball->RotateBall(inputX);
}

}  // namespace runners::ball_rescue
