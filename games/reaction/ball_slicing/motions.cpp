/*
 * Moves things by a curve, after a target or round their axes. The slide and the follower both
 * note where they stand in started(), so they must be in their proper places by then.
 */
#include "games/reaction/ball_slicing/motions.h"

#include "engine/physics/body3d.h"
#include "engine/world/time.h"

namespace reaction::ball_slicing {

void BallSlicingAnimationCurveMover::started() {
    // The goal has to be read before the thing is moved away from it.
    goal = object().position();
    if (quickSlideOnEnable) object().move(slideFromDistance);
    after(moveDelayTime, [this] { isReadyAfterDelay = true; });
}

void BallSlicingAnimationCurveMover::frame() {
    if (!isReadyAfterDelay) return;
    // The curve gives a part of the way still left: at a steady 0.5, 200 units become 100, then
    // 50.
    object().setPosition(mix(object().position(), goal, std::clamp(aCurve.at(step), 0.0f, 1.0f)));
    step += moveSpeed * frameTime();
    if (step < 1) return;
    if (destroyAfterMove) return destroy(Ref<Component>(this));
    step = 0;
    object().move(slideFromDistance);
}

void BallSlicingObjectFollow::started() {
    offset = object().position() - target->position();
    lastRealTime = realTime();
}

void BallSlicingObjectFollow::physicsStep() {
    const double now = realTime();
    const float seconds = ignoreGameTime ? float(now - lastRealTime) : stepTime();
    lastRealTime = now;
    // Held to 1, so that a long step does not overshoot the target.
    const float part = std::clamp(seconds * smoothing, 0.0f, 1.0f);
    object().setPosition(mix(object().position(), target->position() + offset, part));
}

void BallSlicingRotateObject::frame() {
    const Vec3 angles = rotation * frameTime();
    const Quat turn = turnFromAngles(angles);
    // A dynamic body is turned about its own axes, whatever inWorldAxes says.
    Ref<Body3D> body = object().getBelow<Body3D>();
    const bool free = !body || body->type != BodyType::dynamic;
    if (free && inWorldAxes) object().setTurn(turn * object().turn());
    else if (free) object().rotate(angles);
    else body->object().setTurn(body->object().turn() * turn);
}

}  // namespace reaction::ball_slicing
