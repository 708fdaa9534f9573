#pragma once
// Joints between bodies of the plane. All fields may be written in play; a joint that is switched off or
// destroyed lets go at once, and one whose partner is destroyed holds no more.
#include "engine/physics/body.h"

class b2Joint;

class Joint : public Component {
public:
    Ref<Body> to;                  // none: a fixed point of the world
    Vec2 anchor{0};                // as seen from its own object
    std::optional<Vec2> toAnchor;  // seen from the other's object, or in the world; else where they meet now
    bool collide = false;          // whether the two still stop each other

    Vec2 anchorPlace() const;  // in the world
    virtual Vec2 toAnchorPlace() const;
    void enabled() override;
    void disabled() override;
    FIELDS(to, anchor, toAnchor, collide)

protected:
    struct Ends {
        class Solver2D& world;
        b2Body &mine, &other;
        Vec2 at, otherAt;  // anchors, for the solver
    };
    virtual b2Joint* make(const Ends& ends) = 0;
    virtual void steer(b2Joint& joint) {}   // what may change without a new start
    virtual int kind() const { return 0; }  // a change needs one
    float unit() const;                     // of the solver, for one of the world
    static b2Joint* pullTo(const Ends& ends);

private:
    friend class Solver2D;
    friend class Physics2D;
    void prepare();
    void drop();

    b2Joint* made = nullptr;
    class Solver2D* home = nullptr;
    Ref<Body> body, partner;
    bool partnered = false;
    std::tuple<Vec2, std::optional<Vec2>, bool, int> known;
};
FIELDS_IN_SOURCE(Joint)

// Pulls the two towards its length, or pushes. The other end is the other's middle unless toAnchor says more.
class SpringJoint : public Joint {
public:
    std::optional<float> length;  // else what it is at the start
    float frequency = 1;          // swings a second; 0 for a stiff rod
    float damping = 0;            // 1 stops without swinging
    Vec2 toAnchorPlace() const override;
    FIELDS_OF(Joint, length, frequency, damping)

protected:
    b2Joint* make(const Ends& ends) override;
    void steer(b2Joint& joint) override;
    int kind() const override;

private:
    Vec2 rest{0};  // for a spring without length
};
FIELDS_IN_SOURCE(SpringJoint)

class HingeJoint : public Joint {
public:
    bool motor = false;
    float speed = 0;  // of the motor, degrees a second, counter-clockwise
    float torque = 10000;
    std::optional<Vec2> limits;  // least and greatest turn from where it stood at first
    FIELDS_OF(Joint, motor, speed, torque, limits)

protected:
    b2Joint* make(const Ends& ends) override;
    void steer(b2Joint& joint) override;
};
FIELDS_IN_SOURCE(HingeJoint)

// On the car's body, with a wheel as the other: sprung along `axis`, driven by a motor.
class WheelJoint : public Joint {
public:
    float axis = 90;  // direction of the spring, degrees
    float frequency = 2, damping = 0.7f;
    bool motor = false;
    float speed = 0;  // of the wheel, degrees a second; below 0 drives to the right
    float torque = 10000;
    FIELDS_OF(Joint, axis, frequency, damping, motor, speed, torque)

protected:
    b2Joint* make(const Ends& ends) override;
    void steer(b2Joint& joint) override;
};
FIELDS_IN_SOURCE(WheelJoint)

// Pulls its body towards a point of the world.
class TargetJoint : public Joint {
public:
    Vec2 target{0};
    float force = 10000;  // at most
    float frequency = 5, damping = 1;
    FIELDS_OF(Joint, target, force, frequency, damping)

protected:
    b2Joint* make(const Ends& ends) override;
    void steer(b2Joint& joint) override;
};
FIELDS_IN_SOURCE(TargetJoint)
