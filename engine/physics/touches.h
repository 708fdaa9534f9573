#pragma once
// Who touches whom from step to step, and who hears of it. For engine/physics alone.
#include "engine/physics/any_collider.h"

// One pair in one step, the older collider first.
struct ColliderTouch {
    AnyCollider *a, *b;
    bool solid = false;
    Vec3 point{0}, normal{0}, velocity{0};  // the normal points towards a, the velocity is b's as seen from a
    int points = 0;
    float impulse = 0;
};

namespace touches {
// A collider and the box that it went through in this step.
struct Spot {
    Bounds box;
    AnyCollider* collider;
    const Object* bearer;  // two of one body or object never meet
    int space = 0;         // nor do two of different spaces
    bool heard = false;
};
// Adds the pairs with a trigger of which somebody wants to hear.
void findOverlaps(std::vector<Spot>& spots, bool (*test)(const AnyCollider&, const AnyCollider&),
                  std::vector<ColliderTouch>& found);
// Everything of this step. Tells what began, goes on and ended, by the colliders' age.
void tell(std::vector<ColliderTouch>& now);
// Takes a collider out at once; whoever lives on hears the end of it.
void drop(const AnyCollider& collider);
}  // namespace touches
