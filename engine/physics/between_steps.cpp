/*
 * Each frame, puts its object at its first local place plus the way the body's speed has covered
 * since the last step.
 */
#include "engine/physics/between_steps.h"

#include "engine/world/step_clock.h"

FIELDS_HERE(BetweenSteps)

void BetweenSteps::created() {
    body = object().getAbove<Body3D>();
    flatBody = object().getAbove<Body>();
    rest = object().localPosition();
}

void BetweenSteps::lateFrame() {
    const Vec3 velocity = body ? body->velocity : deep(flatBody->velocity);
    object().setLocalPosition(rest + object().parent()->directionToLocal(velocity * sinceStep()));
}
