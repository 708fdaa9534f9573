#pragma once
#include "engine/physics/collider.h"
#include "engine/physics/joints.h"

namespace match::balloon_balance {

// It sways until the child drags its clip onto the bar, and lifts once it is let go there.
class BalanceMasterBalloon : public Component {
public:
    Ref<Collider> m_ThreadCollider;  // the clip is its middle
    Ref<Object> connectEffect, killEffect;
    float m_LiftForce = 20;
    float Radius = 10, speed = 1;  // of the sway, in degrees
    bool m_IsDragging = false, m_IsAttached = false, m_IsDead = false;

    void kill();

    void started() override;
    void frame() override;
    void physicsStep() override;
    FIELDS(m_ThreadCollider, connectEffect, killEffect, m_LiftForce, Radius, speed)

private:
    bool isPressed() const;
    void followPointer();
    void tryToAttach();
    void letGo();

    Ref<Body> body;
    Ref<HingeJoint> hinge;
    Vec2 m_Offset{0};
    float arc = 0;
};

}  // namespace match::balloon_balance
