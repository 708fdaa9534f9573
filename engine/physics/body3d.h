#pragma once
// A body of space; see body.h, which it follows in everything.
#include <optional>

#include "engine/physics/body.h"

class Body3D : public Component {
public:
    BodyType type = BodyType::dynamic;
    float mass = 1, gravity = 1;
    float drag = 0, spinDrag = 0.05f;
    bool freezeX = false, freezeY = false, freezeZ = false;              // place
    bool freezeTurnX = false, freezeTurnY = false, freezeTurnZ = false;  // turn about these axes
    std::optional<Vec3> center;  // of mass, as seen from its object; else that of its colliders
    float maxSpin = 1432;        // degrees a second

    Vec3 velocity{0};
    Vec3 spin{0};  // degrees a second about each axis of the world

    void addForce(Vec3 force);
    void addTorque(Vec3 torque);
    void addImpulse(Vec3 impulse);
    void addImpulseAt(Vec3 impulse, Vec3 worldPoint);
    void addTurnImpulse(Vec3 impulse);
    void moveTo(Vec3 worldPlace) { goal = worldPlace; }  // in the coming step, pushing what is in the way

    Vec3 worldCenter();
    bool resting() const { return stillTime > 0.5f; }  // hardly moved for half a second

    void created() override;
    void disabled() override;
    void destroyed() override;
    FIELDS(type, mass, gravity, drag, spinDrag, freezeX, freezeY, freezeZ, freezeTurnX, freezeTurnY,
           freezeTurnZ, center, maxSpin, velocity, spin)

private:
    template <class, class>
    friend class ColliderGroup;
    friend class Physics3D;
    void settle();
    void freeze();

    BodyType knownType = BodyType::dynamic;
    Vec3 knownVelocity{0}, knownSpin{0};
    Vec3 force{0}, torque{0};
    std::optional<Vec3> goal;
    float stillTime = 0;

    std::shared_ptr<struct SolverBody> solved;  // its colliders as one thing, for the solver
    uint32_t pose = 0;
    Vec3 before{0}, travel{0};  // the speed before this step, the way in it
    int depth = 0;
    bool reweigh = true;
};
FIELDS_IN_SOURCE(Body3D)
