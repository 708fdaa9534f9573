#pragma once
// What may sit on one bubble: ice, a crate or the hold of a cage. Each is copied from a template.
#include "games/tile_templates/bubble_merge/bubble.h"

namespace tile_templates::bubble_merge {

class MCPCageBehavior;

class MCPBubbleSpecialEffect : public Component {
public:
    enum class Type { Ice, Crate, Cage, Rocket };
    Type effectType{};
    Ref<MCPBubbleBehavior> linkedBubble;

    void ApplyEffect(MCPBubbleBehavior& bubbleBehavior);  // on the template: gives the bubble a copy
    void DisableEffect();

    virtual void OnCreated() {}
    virtual void OnBubbleCollided(MCPBubbleBehavior& bubbleBehavior) {}
    virtual void OnBlast(Vec2 direction) = 0;  // a bomb went off nearby
    virtual void OnBubbleDisabled();
    virtual bool IsMergeAllowed() const { return false; }
    virtual bool IsDragAllowed() const { return false; }
    virtual bool IsBubbleActive() const { return true; }
    FIELDS(effectType)
};

// A shell that cracks with each hit, and keeps the finger off until it breaks.
class BreakableEffect : public MCPBubbleSpecialEffect {
public:
    Ref<Sprite> spriteRenderer;
    std::vector<Picture> crackSprites;  // the most cracked first
    std::string crackParticleName, crackSound;
    bool useVelocity = false;
    float minVelocity = 0;
    int health = 1, currentHealth = 0;

    void Hit();

    void OnCreated() override;
    void OnBubbleCollided(MCPBubbleBehavior& bubbleBehavior) override;
    void OnBlast(Vec2) override { Hit(); }
    void OnBubbleDisabled() override;
    bool IsBubbleActive() const override { return false; }
    FIELDS_OF(MCPBubbleSpecialEffect, spriteRenderer, crackSprites, crackParticleName, crackSound,
              useVelocity, minVelocity, health)

protected:
    virtual void onBroken() {}
    void UpdateSprite();
};

class MCPIceSpecialEffect : public BreakableEffect {
public:
    void PlayFadeAnimation();
    void LaunchAndDisablePhysics(Vec2 force, float delay);  // slides, and then stands fast

    void OnCreated() override;
    void OnBubbleCollided(MCPBubbleBehavior& bubbleBehavior) override;
    void OnBubbleDisabled() override;
    FIELDS_OF(BreakableEffect)

private:
    Tween kinematicTweenCase;
};

class MCPCrateSpecialEffect : public BreakableEffect {
public:
    Ref<Grip> physicMaterial;
    float mass = 1, linearDrag = 0.4f;
    int dropBubbles = 3;
    float dropForce = 2;

    void OnCreated() override;
    void OnBubbleDisabled() override;
    bool IsDragAllowed() const override { return true; }
    FIELDS_OF(BreakableEffect, physicMaterial, mass, linearDrag, dropBubbles, dropForce)

private:
    void onBroken() override;

    Ref<Grip> tempPhysicMaterial;
    float tempMass = 1, tempLinearDrag = 0.4f;
};

class MCPCageSpecialEffect : public MCPBubbleSpecialEffect {
public:
    Ref<MCPCageBehavior> cageBehavior;

    void OnBlast(Vec2 direction) override;
    void OnBubbleDisabled() override;
    FIELDS_OF(MCPBubbleSpecialEffect)
};

}  // namespace tile_templates::bubble_merge
