/*
 * Takes speeds, forces and impulses for a body of space and keeps them until the solver uses them.
 * Impulses change the speed at once, after settle() has dealt with a change of type, while forces
 * pile up. What depends on the body's shape first calls ready() and then asks the solver's body,
 * if there is one.
 */
#include "engine/physics/body3d.h"

#include "engine/physics/physics3d.h"

FIELDS_HERE(Body3D)

void Body3D::created() { physics3D().add(*this); }

void Body3D::disabled() {
    physics3D().drop(*this);
    velocity = spin = force = torque = Vec3(0);
    goal.reset();
    stillTime = 0;
    if (!object().shown()) return;
    // Only switched off: its colliders are still there. Whoever hears of it may destroy this body.
    for (const Ref<Collider3D>& collider : physics3D().collidersOf(*this))
        if (collider) touches::drop(*collider);
}

void Body3D::destroyed() { physics3D().remove(*this); }

void Body3D::settle() {
    if (type == knownType) return;
    knownType = type;
    stillTime = 0;
    if (velocity == knownVelocity) velocity = Vec3(0);
    if (spin == knownSpin) spin = Vec3(0);
}

void Body3D::freeze() {
    auto tame = [](float& speed, bool frozen) {
        // Written as a negation so that NaN, for which every comparison is false, also ends up as
        // 0.
        if (frozen || !(std::abs(speed) < 1e6f)) speed = 0;
    };
    tame(velocity.x, freezeX);
    tame(velocity.y, freezeY);
    tame(velocity.z, freezeZ);
    tame(spin.x, freezeTurnX);
    tame(spin.y, freezeTurnY);
    tame(spin.z, freezeTurnZ);
    // Shortens the spin but keeps its axis: 2864 against a limit of 1432 is halved.
    if (float speed = glm::length(spin); speed > maxSpin) spin *= maxSpin / speed;
}

void Body3D::addForce(Vec3 by) { force += by; }

void Body3D::addTorque(Vec3 by) { torque += by; }

void Body3D::addImpulse(Vec3 impulse) {
    settle();
    if (type == BodyType::dynamic) velocity += impulse / mass;
}

void Body3D::addImpulseAt(Vec3 impulse, Vec3 point) {
    addImpulse(impulse);
    // An impulse through the center has no lever and adds no spin.
    addTurnImpulse(glm::cross(point - worldCenter(), impulse));
}

void Body3D::addTurnImpulse(Vec3 impulse) {
    settle();
    physics3D().ready(*this);
    if (!solved) return;
    solved->made->updateInertiaTensor();
    // The inverse inertia is along the world's axes, as spin is; the factor turns radians into
    // degrees.
    spin += vec3(solved->made->getInvInertiaTensorWorld() * bullet(impulse)) * (180 / pi);
}

Vec3 Body3D::worldCenter() {
    physics3D().ready(*this);
    if (!solved) return center ? object().toWorld(*center) : object().position();
    return vec3(solved->made->getCenterOfMassPosition());
}
