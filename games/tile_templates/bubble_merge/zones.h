#pragma once
// Places of the board that act on every bubble that passes or touches them.
#include "games/tile_templates/bubble_merge/bubble.h"
#include "games/tile_templates/bubble_merge/silent_bounce.h"

namespace tile_templates::bubble_merge {

// Acts in each step on the bubbles within its trigger.
class FieldZone : public Component {
public:
    float force = 0;
    std::vector<Ref<MCPBubbleBehavior>> activeBubbles;

    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    void physicsStep() override;
    FIELDS(force)

protected:
    virtual void entered(MCPBubbleBehavior& bubble) {}
    virtual void act(MCPBubbleBehavior& bubble) = 0;
    void pushAway(MCPBubbleBehavior& bubble, Vec2 from, float range) const;  // the nearer, the harder
};

// Pushes away from its lower edge.
class MCPGravityZoneBehavior : public FieldZone {
public:
    Ref<BoxCollider> boxCollider;

    Vec2 GetClosestPoint(Vec2 position) const;
    FIELDS_OF(FieldZone, boxCollider)

private:
    void act(MCPBubbleBehavior& bubble) override;
};

// Pushes away from its middle.
class MCPGravityZoneRoundBehavior : public FieldZone {
public:
    Ref<CircleCollider> circleCollider;
    FIELDS_OF(FieldZone, circleCollider)

private:
    void act(MCPBubbleBehavior& bubble) override;
};

// Blows to its right, and spreads at its end.
class MCPWindZoneBehavior : public FieldZone {
public:
    float initialForce = 0, sideForce = 0, sideZoneSize = 2;
    Ref<BoxCollider> boxCollider;
    FIELDS_OF(FieldZone, initialForce, sideForce, sideZoneSize, boxCollider)

private:
    void entered(MCPBubbleBehavior& bubble) override;
    void act(MCPBubbleBehavior& bubble) override;
};

// Acts once on a bubble that hits it.
class PadZone : public Component {
public:
    std::string particleName;
    FIELDS(particleName)

protected:
    JuicyBounce graphicsBounce = MCPJuicyBounce();
};

class MCPIceZoneBehavior : public PadZone {
public:
    void contactEnter(const Contact& contact) override;
    FIELDS_OF(PadZone)
};

class MCPSpikesZoneBehavior : public PadZone {
public:
    void contactEnter(const Contact& contact) override;
    FIELDS_OF(PadZone)
};

class MCPBounceZoneBehavior : public PadZone {
public:
    float force = 0;  // below 0 it kicks away

    void contactEnter(const Contact& contact) override;
    FIELDS_OF(PadZone, force)
};

}  // namespace tile_templates::bubble_merge
