#pragma once
// The pointer on colliders. Each kind of event goes to the nearest object upward from the collider that has a
// hook for it: pointerDown, then pointerUp wherever the pointer goes; pointerClick when it is let go on the
// same object; pointerEnter, pointerOver in every frame, pointerExit.
//
// With dragBegin or dragEnd a drag goes as on the UI: it begins when the pointer has left the place of the
// press. Whoever has drag alone hears it in every frame of the press, moved or not.
//
// A graphic of the UI that takes the pointer shields what lies behind it.
#include "engine/physics/any_collider.h"

// Hears the pointer through the UI too.
class BehindUi : public Component {
public:
    FIELDS()
};
FIELDS_IN_SOURCE(BehindUi)

// The topmost collider there, as the cameras see it.
Ref<AnyCollider> colliderUnder(Vec2 screenPoint);
