#include "engine/physics/between_steps.h"

#include "engine/world/step_clock.h"

FIELDS_HERE(BetweenSteps)

void BetweenSteps::created() {
    body = object().getAbove<Body3D>();
    rest = object().localPosition();
}

void BetweenSteps::lateFrame() {
    object().setLocalPosition(rest + object().parent()->directionToLocal(body->velocity * sinceStep()));
}
