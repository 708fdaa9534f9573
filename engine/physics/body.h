#pragma once
// A body of the plane: moved by speed, forces and gravity, or by its object's place, which may be written at
// any time. Colliders of its object and of all objects below belong to it, up to the next body.
//
// Switched off, it and its colliders are out of the world; removed, the colliders go to the next body above.
// Hidden, it forgets its speed.
#include <optional>
#include <tuple>

#include "engine/world/object.h"

class b2Body;

enum class BodyType {
    dynamic,    // falls, is pushed
    kinematic,  // moves by its speed alone and pushes others
    fixed,      // stands still unless its object is moved
};

class Body : public Component {
public:
    BodyType type = BodyType::dynamic;  // a change in play stops it
    float mass = 1;                     // whatever its size; see weigh()
    float gravity = 1;                  // factor; 0 floats, below 0 rises
    float drag = 0, spinDrag = 0.05f;   // each step, speed is divided by 1 + drag × step
    bool freezeX = false, freezeY = false, freezeTurn = false;
    std::optional<Vec2> center;  // of mass, as seen from its object; else that of its colliders

    Vec2 velocity{0};  // units a second
    float spin = 0;    // degrees a second, counter-clockwise

    // A force acts for the coming step: speed changes by force ÷ mass × 0.02.
    void addForce(Vec2 force);
    void addForceAt(Vec2 force, Vec2 worldPoint);
    void addTorque(float torque);
    // An impulse acts at once: speed changes by impulse ÷ mass.
    void addImpulse(Vec2 impulse);
    void addTurnImpulse(float impulse);

    // Goes there in the coming step and pushes what is in the way; writing the object's place jumps.
    void moveTo(Vec2 worldPlace) { goal = worldPlace; }
    void turnTo(float angle) { goalAngle = angle; }

    Vec2 worldCenter();  // of mass
    void weigh();        // takes its mass from the area of its colliders, 1 for each square unit

    void created() override;
    void disabled() override;
    void destroyed() override;
    FIELDS(type, mass, gravity, drag, spinDrag, freezeX, freezeY, freezeTurn, center, velocity, spin)

private:
    template <class, class>
    friend class ColliderGroup;
    friend class Physics2D;
    friend class Solver2D;
    friend class Joint;
    void settle();  // takes in what changes of type mean

    void writeBack();  // where the solver moved it
    void notePose();   // what the object shows after that

    // As they were taken in or given out last; what differs was written by the game.
    BodyType knownType = BodyType::dynamic;
    Vec2 knownVelocity{0};
    float knownSpin = 0;
    uint32_t pose = 0;
    Vec2 place{0};
    float angle = 0;

    Vec2 force{0};
    float torque = 0;
    std::optional<Vec2> goal;
    std::optional<float> goalAngle;

    class Solver2D* home = nullptr;
    b2Body* made = nullptr;
    class b2Joint* rail = nullptr;  // holds a frozen direction
    Quat tilt{1, 0, 0, 0};          // the object's turn without that about z
    Vec2 startPlace{0}, travel{0};  // in this step
    float startAngle = 0;
    Vec2 pull{0};    // acceleration by forces and gravity, for the solver
    Vec2 before{0};  // its place before the last part of a step
    int depth = 0;   // number of bodies above

    bool reweigh = true;
    std::tuple<float, bool, std::optional<Vec2>> weighed;
    float inertia = 1, area = 0;
};
FIELDS_IN_SOURCE(Body)
