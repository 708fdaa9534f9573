#pragma once
// What colliders of the plane and of space have in common.
#include "engine/world/object.h"

// Friction and bounce that several colliders share; changes count at once.
class Grip : public Component {
public:
    float friction = 0.4f, bounce = 0;
    FIELDS(friction, bounce)
};
FIELDS_IN_SOURCE(Grip)

class AnyCollider : public Component {
public:
    bool trigger = false;  // reports what it overlaps and stops nothing
    float friction = 0.4f, bounce = 0;
    Ref<Grip> grip;  // counts instead of the two

    virtual Bounds bounds() = 0;  // the box around it in the world
    virtual Ref<Component> body() const = 0;
    Object& bearer() const;  // the object with its body, its own one without a body

    // Colliders meet unless their layers or the two themselves are told apart (physics.h).
    bool meets(const AnyCollider& other) const;
    // Out of the world for now: destroyed, or on a body that is switched off.
    virtual bool absent() const = 0;
    uint32_t age() const { return number; }  // older ones come first in lists and events

    void created() override;
    void enabled() override = 0;
    void disabled() override;

    FIELDS(trigger, friction, bounce, grip)

private:
    uint32_t number = 0;
};
FIELDS_IN_SOURCE(AnyCollider)
