/*
 * Runs the two obstacles that answer to bubbles touching them. A cage goes from waiting to
 * capturing to holding, and a hard enough blow makes it spit out its catch and lie stunned before
 * it can catch again. A bomb is lit by a blow or by a call, burns down its fuse, then pushes the
 * bubbles around it and switches itself off. Both wait on tweens and timers, which they stop when
 * they are disabled.
 */
#include "games/tile_templates/bubble_merge/obstacles.h"

#include "engine/physics/physics.h"
#include "games/kit/pops.h"
#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bubble_merge/sounds.h"
#include "games/tile_templates/bubble_merge/special_effects.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float capturePause = 0.2f;
constexpr float passTime = 0.5f;  // in which a freed bubble passes through its cage
constexpr float bombGrowTime = 0.5f;
}  // namespace

// ---- The cage

void MCPCageBehavior::overlapStay(const Overlap& overlap) {
    // The cage has a solid collider as well, and touching that one must not capture.
    if (&overlap.mine != cageTrigger.get() || isStunned) return;
    Ref<MCPBubbleBehavior> bubble = MCPBubbleBehavior::in(overlap);
    if (bubble && bubble->isFree() && !bubble->graphics->teleport) CaptureBubble(*bubble);
}

// Takes one bubble at a time. The trigger goes off here and comes back on only when a stun ends,
// in setStunned().
void MCPCageBehavior::CaptureBubble(MCPBubbleBehavior& bubbleBehavior) {
    if (capturedBubble) return;
    capturedBubble = bubbleBehavior;
    isCapturing = true;
    cageTrigger->setOn(false);
    controller().cageSpecialEffect->ApplyEffect(bubbleBehavior);
    // Comes after ApplyEffect(), since it reads the effect that the bubble now carries.
    bubbleBehavior.bubbleSpecialEffect->get<MCPCageSpecialEffect>()->cageBehavior = this;
    bubbleBehavior.rb->setOn(false);
    playSound("cage capture");
    cageAnimator->trigger("Capture");

    // captureDuration divides the distance, so it works as a speed: 0.6 away at 0.3 takes 2
    // seconds.
    const float time = glm::distance(flat(object().position()), bubbleBehavior.place()) / captureDuration;
    // Each step mixes from where the cage is now, not from where it started, so it closes in
    // faster than part alone would say. At part 1 it is on the bubble.
    captureTweenCase = count(*this, 0, 1, time, [this](float part) {
        object().setPosition(mix(flat(object().position()), capturedBubble->place(), part));
    });
    captureTweenCase.delay(capturePause).ease(Ease::InCubic).then(*this, [this] {
        // From here on the bubble moves with the cage, and isCapturing no longer holds off Stun().
        capturedBubble->object().setParent(object());
        isCapturing = false;
    });
}

void MCPCageBehavior::contactEnter(const Contact& contact) {
    Ref<MCPBubbleBehavior> striker = MCPBubbleBehavior::in(contact);
    if (striker && striker->speed() >= minVelocity)
        Stun(normalized(flat(object().position()) - striker->place()));
}

// Does nothing while the cage is empty or still on its way to the bubble. The local reference is
// needed because release() clears capturedBubble.
void MCPCageBehavior::Stun(Vec2 direction) {
    if (!capturedBubble || isCapturing) return;
    Ref<MCPBubbleBehavior> bubble = capturedBubble;
    bubble->DisableEffect();
    bubble->object().move(deep(-direction));
    bubble->rb->addImpulse(-direction * launchForce * bubble->rb->drag);
    playSound("cage vomit");
    playSound("cage hit");
}

// Empties the cage's own state first, so a second call finds no bubble and stops. An inactive cage
// also stops there, without moving the bubble to the board or starting timers.
void MCPCageBehavior::release() {
    Ref<MCPBubbleBehavior> bubble = std::exchange(capturedBubble, nullptr);
    captureTweenCase.end();
    isCapturing = false;
    if (!bubble || !active()) return;
    bubble->object().setParent(board().object());
    bubble->rb->setOn(true);

    // The bubble stands inside the solid collider, so the two must ignore each other until it has
    // passed through. The bubble may be gone by the end of passTime, hence the check on its
    // collider.
    setMeet(*cageCollider, *bubble->colliderRef, false);
    collisionTweenCase = pauseFor(*this, passTime).then(*this, [this, collider = bubble->colliderRef] {
        if (collider) setMeet(*cageCollider, *collider, true);
    });
    setStunned(true);
    stunTweenCase = after(stunDuration, [this] { setStunned(false); });
}

void MCPCageBehavior::setStunned(bool stunned) {
    isStunned = stunned;
    // With the trigger off, a stunned cage cannot take back the bubble it just let go.
    cageTrigger->setOn(!stunned);
    cageAnimator->set("IsStunned", stunned);
    if (stunned) stunParticleSystem->play();
    else stunParticleSystem->stop();
}

// The board frees all bubbles before its cages go.
void MCPCageBehavior::disabled() {
    captureTweenCase.end();
    stunTweenCase.cancel();
    collisionTweenCase.end(true, true);
}

// ---- The bomb

void MCPBombBehavior::enabled() {
    Reset();
    growIn(object(), 0, bombGrowTime);
}

// Makes a bomb that is switched on again as good as new: unlit, not white, and with no sparks left
// over.
void MCPBombBehavior::Reset() {
    isExploded = false;
    bombSpriteRenderer->flash = 0;
    fuseParticleSystem->clear();
}

void MCPBombBehavior::contactEnter(const Contact& contact) {
    Ref<MCPBubbleBehavior> striker = MCPBubbleBehavior::in(contact);
    if (striker && striker->speed() >= minVelocity) ForceExplode(1);
}

void MCPBombBehavior::ForceExplode(float timeMultiplier) {
    // The flag is set when the fuse is lit, not at the blast, so more blows neither restart nor
    // shorten a burning fuse.
    if (!active() || std::exchange(isExploded, true)) return;
    graphicsBounce.Bounce(*this);
    playSound("wick");
    fuseParticleSystem->play();
    // The multiplier scales the fuse: a delay of 2 with 0.8 burns for 1.6 seconds.
    explosionTween = count(*this, 0, 1, explosionDelay * timeMultiplier,
                           [this](float part) { bombSpriteRenderer->flash = explosionAnimation.at(part); });
    explosionTween.then(*this, [this] { blast(); });
}

void MCPBombBehavior::blast() {
    ParticlesController::PlayParticle(particleName).SetPosition(object().position());
    playSound("explosion");
    board().ActivateMinDrag();
    // A copy, since a crate that breaks adds bubbles.
    for (const auto& bubble : std::vector(board().GetBubbles())) {
        const Vec2 offset = bubble->place() - flat(object().position());
        // Falls from 1 at the bomb to 0 at explosionDistance. A distance of 0 means no limit, and
        // every bubble gets the full factor.
        const float falloff = explosionDistance == 0 ? 1 : partOf(explosionDistance, 0, glm::length(offset));
        if (falloff <= 0) continue;
        // The offset keeps its length, so the push is strongest halfway out: with distance and
        // force 1, a bubble at 0.5 gets 0.25 and one at 0.9 gets 0.09.
        bubble->rb->addImpulse(offset * falloff * explosionForce);
        if (bubble->bubbleSpecialEffect) bubble->bubbleSpecialEffect->OnBlast(normalized(offset));
    }
    graphicsBounce.Bounce(*this);
    bombSpriteRenderer->flash = 1;
    if (!devMode) object().setOn(false);
}

}  // namespace tile_templates::bubble_merge
