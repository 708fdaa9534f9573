#pragma once
// What acts on bodies of the plane for as long as they are inside the colliders of its object, or on its own
// body.
#include "engine/physics/collider.h"

class Area2D : public Component {
public:
    float drag = 0;  // more of it inside
    void physicsStep() override;
    FIELDS(drag)

protected:
    virtual void act(Body& body) = 0;
};
FIELDS_IN_SOURCE(Area2D)

// A push in one direction, which turns with its object: wind, a fan.
class PushArea : public Area2D {
public:
    Vec2 force{0};
    FIELDS_OF(Area2D, force)

protected:
    void act(Body& body) override;
};
FIELDS_IN_SOURCE(PushArea)

// A push away from its object, or towards it below 0.
class BurstArea : public Area2D {
public:
    float force = 0;
    FIELDS_OF(Area2D, force)

protected:
    void act(Body& body) override;
};
FIELDS_IN_SOURCE(BurstArea)

// Lets bodies float: lifts the part of them that is below its level.
class WaterArea : public Area2D {
public:
    float level = 0;    // above its object
    float density = 2;  // what a square unit of it carries
    FIELDS_OF(Area2D, level, density)

protected:
    void act(Body& body) override;
};
FIELDS_IN_SOURCE(WaterArea)

// A lasting force on its own body.
class SteadyForce : public Component {
public:
    Vec2 force{0};     // in the world
    Vec2 ownForce{0};  // turns with the body
    float torque = 0;
    void physicsStep() override;
    FIELDS(force, ownForce, torque)
};
FIELDS_IN_SOURCE(SteadyForce)

// Beside a collider: lets things through from below and carries them from above.
class OneWay : public Component {
public:
    FIELDS()
};
FIELDS_IN_SOURCE(OneWay)
