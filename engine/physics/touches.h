#pragma once
// Who touches whom from step to step, and who hears of it. For engine/physics alone.
#include "engine/physics/any_collider.h"

// One pair in one step, the older collider first.
struct Touch {
    AnyCollider *a, *b;
    bool solid = false;
    Vec3 point{0}, normal{0}, velocity{0};  // the normal points towards a, the velocity is b's as seen from a
    int points = 0;
    float impulse = 0;
};

namespace touches {
// Whether a component of its object, or of its body's, listens to overlaps.
bool heard(const AnyCollider& collider);
// Everything of this step. Tells what began, goes on and ended, by the colliders' age.
void tell(std::vector<Touch>& now);
// Takes a collider out at once; whoever lives on hears the end of it.
void drop(const AnyCollider& collider);
}  // namespace touches
