#pragma once
// The bar, what it carries, and what it meets on its way up.
#include "engine/physics/body.h"
#include "engine/physics/events.h"

namespace match::balloon_balance {

class BalanceMasterMainBar : public Component {
public:
    void started() override;
    FIELDS()
};

// A load. When it breaks, the level is lost.
class BalanceMasterPhysicsObject : public Component {
public:
    Ref<Object> smashEffect;
    bool thuds = false;

    void smash();

    void contactEnter(const Contact& contact) override;
    FIELDS(smashEffect, thuds)
};

// The cargo, which alone must cross the line, and which a blade breaks too.
class BalanceMasterCube : public BalanceMasterPhysicsObject {
public:
    FIELDS_OF(BalanceMasterPhysicsObject)
};

class BalanceMasterSphere : public BalanceMasterPhysicsObject {
public:
    void started() override;
    FIELDS_OF(BalanceMasterPhysicsObject)
};

class BalanceMasterBladeRotate : public Component {
public:
    float rotationSpeed = 200;

    void frame() override { object().rotate({0, 0, rotationSpeed * frameTime()}); }
    void contactEnter(const Contact& contact) override;
    FIELDS(rotationSpeed)
};

class BalanceMasterWindZone : public Component {
public:
    Vec2 windForce{2, 0};

    void overlapStay(const Overlap& overlap) override;
    FIELDS(windForce)
};

class BalanceMasterEndingLine : public Component {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS()
};

}  // namespace match::balloon_balance
