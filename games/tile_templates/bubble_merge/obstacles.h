#pragma once
// The cage that catches a bubble, and the bomb that blows them about.
#include "engine/draw/animator.h"
#include "engine/draw/particles.h"
#include "games/tile_templates/bubble_merge/bubble.h"
#include "games/tile_templates/bubble_merge/silent_bounce.h"

namespace tile_templates::bubble_merge {

class MCPCageBehavior : public Component {
public:
    Ref<CircleCollider> cageCollider, cageTrigger;
    Ref<Animator> cageAnimator;
    Ref<Particles> stunParticleSystem;
    float launchForce = 1;
    float captureDuration = 0.3f;  // the speed at which it moves onto its catch
    float minVelocity = 0.5f, stunDuration = 2;

    Ref<MCPBubbleBehavior> capturedBubble;
    bool isCapturing = false, isStunned = false;

    void CaptureBubble(MCPBubbleBehavior& bubbleBehavior);
    void Stun(Vec2 direction);  // of the blow; it spits its catch out against it
    void release();             // the bubble stands free where it is

    void overlapEnter(const Overlap& overlap) override { overlapStay(overlap); }
    void overlapStay(const Overlap& overlap) override;
    void contactEnter(const Contact& contact) override;
    void disabled() override;
    FIELDS(cageCollider, cageTrigger, cageAnimator, stunParticleSystem, launchForce, captureDuration,
           minVelocity, stunDuration)

private:
    void setStunned(bool stunned);

    Tween captureTweenCase, collisionTweenCase;
    Timer stunTweenCase;
};

class MCPBombBehavior : public Component {
public:
    Ref<Sprite> bombSpriteRenderer;
    Ref<Particles> fuseParticleSystem;
    float explosionForce = 1, explosionDistance = 1, explosionDelay = 2;
    KeyCurve explosionAnimation;  // how white it is, over the fuse's time
    float minVelocity = 0;
    std::string particleName;
    bool devMode = false;  // it stays after the blast

    bool isExploded = false;  // its fuse is lit

    void ForceExplode(float timeMultiplier);

    void enabled() override;
    void contactEnter(const Contact& contact) override;
    void disabled() override { explosionTween.end(); }
    FIELDS(bombSpriteRenderer, fuseParticleSystem, explosionForce, explosionDistance, explosionDelay,
           explosionAnimation, minVelocity, particleName, devMode)

private:
    void Reset();
    void blast();

    JuicyBounce graphicsBounce = MCPJuicyBounce();
    Tween explosionTween;
};

}  // namespace tile_templates::bubble_merge
