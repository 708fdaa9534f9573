#include "engine/physics/joints.h"

#include "engine/physics/physics2d.h"

FIELDS_HERE(Joint)
FIELDS_HERE(SpringJoint)
FIELDS_HERE(HingeJoint)
FIELDS_HERE(WheelJoint)
FIELDS_HERE(TargetJoint)

namespace {
constexpr float shortest = 0.01f;  // spring of which the solver knows both ends apart
constexpr float strongest = 1e6f;  // force of a pull
constexpr float farthest = 1e4f;   // that a spring stretches; the solver needs a limit

b2Vec2 box2d(Vec2 v) { return {v.x, v.y}; }
}  // namespace

Vec2 Joint::anchorPlace() const { return flat(object().toWorld(deep(anchor))); }

Vec2 Joint::toAnchorPlace() const {
    if (!toAnchor) return anchorPlace();
    return to ? flat(to->object().toWorld(deep(*toAnchor))) : *toAnchor;
}

void Joint::enabled() { physics2D().joints.push_back(this); }

void Joint::disabled() {
    drop();
    std::erase(physics2D().joints, this);
}

float Joint::unit() const { return home->unit; }

void Joint::drop() {
    if (made) home->world.DestroyJoint(std::exchange(made, nullptr));
}

void Joint::prepare() {
    Ref<Body> mine = object().getAbove<Body>();
    auto settings = std::tuple(anchor, toAnchor, collide, kind());
    if (body != mine || partner != to || settings != known) drop();
    if (partnered && !partner && !to) return;  // its partner is gone
    body = mine;
    partner = to;
    partnered = bool(to);
    known = settings;
    if (!mine || !mine->made || (to && (!to->made || to->home != mine->home || to == mine))) return drop();
    if (!made) {
        home = mine->home;
        Ends ends{*home, *mine->made, to ? *to->made : *home->ground, anchorPlace() * home->unit,
                  toAnchorPlace() * home->unit};
        made = make(ends);
        made->GetUserData().pointer = reinterpret_cast<uintptr_t>(this);
    }
    steer(*made);
}

b2Joint* Joint::pullTo(const Ends& ends) {
    b2MouseJointDef def;
    def.bodyA = ends.world.ground;
    def.bodyB = &ends.mine;
    def.target = box2d(ends.at);
    def.maxForce = strongest;
    def.collideConnected = true;
    return ends.world.world.CreateJoint(&def);
}

// ---- Kinds

namespace {
template <class Def>
Def between(b2Body& a, b2Body& b, Vec2 atA, Vec2 atB, bool collide) {
    Def def;
    def.bodyA = &a;
    def.bodyB = &b;
    def.localAnchorA = a.GetLocalPoint(box2d(atA));
    def.localAnchorB = b.GetLocalPoint(box2d(atB));
    def.collideConnected = collide;
    return def;
}

template <class Kind>
void setSpring(Kind& joint, float frequency, float damping) {
    float stiffness, friction;
    b2LinearStiffness(stiffness, friction, std::max(frequency, 0.0f), std::max(damping, 0.0f),
                      joint.GetBodyA(), joint.GetBodyB());
    joint.SetStiffness(stiffness);
    joint.SetDamping(friction);
}
}  // namespace

Vec2 SpringJoint::toAnchorPlace() const {
    return to && !toAnchor ? flat(to->object().position()) : Joint::toAnchorPlace();
}

int SpringJoint::kind() const { return length ? 1 + (*length < shortest) : 0; }

b2Joint* SpringJoint::make(const Ends& ends) {
    // Without length it swings through its rest, which the solver's springs don't: there it is drawn to that
    // point.
    float full = length ? *length * ends.world.unit : glm::distance(ends.at, ends.otherAt);
    if (full < shortest && frequency > 0 && ends.other.GetType() != b2_dynamicBody) {
        rest = ends.otherAt;
        return pullTo(ends);
    }
    auto def = between<b2DistanceJointDef>(ends.other, ends.mine, ends.otherAt, ends.at, collide);
    def.length = glm::distance(ends.at, ends.otherAt);
    return ends.world.world.CreateJoint(&def);
}

void SpringJoint::steer(b2Joint& joint) {
    if (joint.GetType() == e_mouseJoint) {
        auto& pull = static_cast<b2MouseJoint&>(joint);
        pull.SetTarget(box2d(to || toAnchor ? toAnchorPlace() * unit() : rest));
        return setSpring(pull, frequency, damping);
    }
    auto& spring = static_cast<b2DistanceJoint&>(joint);
    if (length) spring.SetLength(*length * unit());
    bool stiff = frequency <= 0;
    spring.SetMinLength(stiff ? spring.GetLength() : 0);
    spring.SetMaxLength(stiff ? spring.GetLength() : farthest);
    setSpring(spring, frequency, damping);
}

b2Joint* HingeJoint::make(const Ends& ends) {
    auto def = between<b2RevoluteJointDef>(ends.other, ends.mine, ends.otherAt, ends.at, collide);
    def.referenceAngle = ends.mine.GetAngle() - ends.other.GetAngle();
    return ends.world.world.CreateJoint(&def);
}

void HingeJoint::steer(b2Joint& joint) {
    auto& hinge = static_cast<b2RevoluteJoint&>(joint);
    hinge.EnableMotor(motor);
    hinge.SetMotorSpeed(radians(speed));
    hinge.SetMaxMotorTorque(torque * unit() * unit());
    hinge.EnableLimit(limits.has_value());
    if (limits)
        hinge.SetLimits(radians(std::min(limits->x, limits->y)), radians(std::max(limits->x, limits->y)));
}

b2Joint* WheelJoint::make(const Ends& ends) {
    auto def = between<b2WheelJointDef>(ends.mine, ends.other, ends.at, ends.otherAt, collide);
    def.localAxisA = {std::cos(radians(axis)), std::sin(radians(axis))};
    return ends.world.world.CreateJoint(&def);
}

void WheelJoint::steer(b2Joint& joint) {
    auto& wheel = static_cast<b2WheelJoint&>(joint);
    wheel.EnableMotor(motor);
    wheel.SetMotorSpeed(radians(speed));
    wheel.SetMaxMotorTorque(torque * unit() * unit());
    setSpring(wheel, frequency, damping);
}

b2Joint* TargetJoint::make(const Ends& ends) { return pullTo(ends); }

void TargetJoint::steer(b2Joint& joint) {
    auto& pull = static_cast<b2MouseJoint&>(joint);
    pull.SetTarget(box2d(target * unit()));
    pull.SetMaxForce(force * unit());
    setSpring(pull, frequency, damping);
}
