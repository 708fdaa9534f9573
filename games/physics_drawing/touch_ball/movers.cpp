/*
 * Moves and turns bodies at each physics step, by angles and sine curves worked out from frame
 * time. The gate instead plays an animation clip, which a timer starts and switching off cancels.
 */
#include "games/physics_drawing/touch_ball/movers.h"

#include "engine/draw/animator.h"

namespace physics_drawing::touch_ball {

// Bodies are moved rather than placed, so that they carry what stands on them.
void TBCircularMotion::physicsStep() {
    delaytimer += frameTime() * speed;
    get<Body>()->moveTo(middle + Vec2(width * std::cos(delaytimer), height * std::sin(delaytimer)));
}

void TBTriangleRotator::physicsStep() { get<Body>()->turnTo(object().angles().z + speed * frameTime()); }

void TBMoverRotator::started() {
    startPos = flat(object().position());
    object().setPosition(endPos);
}

void TBMoverRotator::physicsStep() {
    if (isRotate) get<Body>()->turnTo(object().angles().z + 10 * rotateSpeed * frameTime());
    if (!isMovable) return;
    startTime += 2 * frameTime();
    // At time 0 the sine is 1 and so is part: the swing begins at endPos and comes to startPos
    // half a period later.
    const float part = (std::sin(startTime * moveSpeed + pi / 2) + 1) / 2;
    get<Body>()->moveTo(mix(startPos, endPos, part));
}

void TBMovingPlatform::enabled() {
    after(startAfter, [this] { get<ClipPlayer>()->play(""); });
}
void TBMovingPlatform::disabled() { cancelTimers(); }

}  // namespace physics_drawing::touch_ball
