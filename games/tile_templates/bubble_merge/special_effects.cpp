#include "games/tile_templates/bubble_merge/special_effects.h"

#include "games/kit/random_place.h"
#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bubble_merge/obstacles.h"
#include "games/tile_templates/bubble_merge/sounds.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float iceFadeTime = 0.3f;
constexpr float dropSpread = 0.5f;
}  // namespace

void MCPBubbleSpecialEffect::ApplyEffect(MCPBubbleBehavior& bubbleBehavior) {
    Ref<MCPBubbleSpecialEffect> made = copy(Ref(*this), Ref<Object>(bubbleBehavior.object()));
    made->object().setLocalPosition(Vec3(0));
    made->object().setLocalScale(1);
    made->linkedBubble = bubbleBehavior;
    bubbleBehavior.ApplyEffect(*made);
}

void MCPBubbleSpecialEffect::DisableEffect() {
    if (linkedBubble) linkedBubble->DisableEffect();
}

void MCPBubbleSpecialEffect::OnBubbleDisabled() {
    object().setOn(false);
    destroy(Ref<Object>(object()));
}

// ---- Ice and crate

void BreakableEffect::OnCreated() {
    linkedBubble->isMagnetActive = false;
    currentHealth = health;
    UpdateSprite();
}

void BreakableEffect::UpdateSprite() {
    if (currentHealth >= 1 && currentHealth <= int(crackSprites.size()))
        spriteRenderer->picture = crackSprites[currentHealth - 1];
}

void BreakableEffect::OnBubbleCollided(MCPBubbleBehavior& bubbleBehavior) {
    if (!useVelocity || bubbleBehavior.speed() >= minVelocity) Hit();
}

void BreakableEffect::Hit() {
    currentHealth--;
    playSound(crackSound);
    UpdateSprite();
    ParticlesController::PlayParticle(crackParticleName).SetPosition(object().position());
    if (currentHealth >= 1) return;
    onBroken();
    DisableEffect();
}

void BreakableEffect::OnBubbleDisabled() {
    linkedBubble->isMagnetActive = true;
    MCPBubbleSpecialEffect::OnBubbleDisabled();
}

void MCPIceSpecialEffect::OnCreated() {
    BreakableEffect::OnCreated();
    spriteRenderer->picture = crackSprites.back();  // whole, however thin
    linkedBubble->rb->type = BodyType::kinematic;
    linkedBubble->rb->velocity = Vec2(0);
}

void MCPIceSpecialEffect::OnBubbleCollided(MCPBubbleBehavior& bubbleBehavior) {
    const Ref<MCPBubbleSpecialEffect> other = bubbleBehavior.bubbleSpecialEffect;
    if (!other || other->effectType != Type::Ice) BreakableEffect::OnBubbleCollided(bubbleBehavior);
}

void MCPIceSpecialEffect::OnBubbleDisabled() {
    kinematicTweenCase.end();
    linkedBubble->rb->type = BodyType::dynamic;
    BreakableEffect::OnBubbleDisabled();
}

void MCPIceSpecialEffect::PlayFadeAnimation() {
    change(*spriteRenderer, spriteRenderer->color.a, 1, iceFadeTime).from(0.0f);
}

void MCPIceSpecialEffect::LaunchAndDisablePhysics(Vec2 force, float delay) {
    kinematicTweenCase.end();
    Ref<Body> body = linkedBubble->rb;
    body->type = BodyType::dynamic;
    body->addImpulse(force);
    kinematicTweenCase = count(*this, 1, 0, delay, [body](float left) { body->velocity *= left; });
    kinematicTweenCase.ease(Ease::OutQuad).then(*this, [body] { body->type = BodyType::kinematic; });
}

void MCPCrateSpecialEffect::OnCreated() {
    BreakableEffect::OnCreated();
    linkedBubble->graphics->setOn(false);
    tempPhysicMaterial = std::exchange(linkedBubble->colliderRef->grip, physicMaterial);
    tempLinearDrag = std::exchange(linkedBubble->rb->drag, linearDrag);
    tempMass = std::exchange(linkedBubble->rb->mass, mass);
}

void MCPCrateSpecialEffect::onBroken() {
    const Vec2 place = linkedBubble->place();
    for (int i = 0; i < dropBubbles; i++) {
        Ref<MCPBubbleBehavior> dropped = board().SpawnRandomBubble(true, false);
        if (!dropped) continue;
        const Vec2 offset = randomWithin(Vec2(dropSpread));
        dropped->object().setPosition(place + offset);
        dropped->rb->addImpulse(normalized(-offset) * dropForce);
    }
}

void MCPCrateSpecialEffect::OnBubbleDisabled() {
    linkedBubble->colliderRef->grip = tempPhysicMaterial;
    linkedBubble->rb->drag = tempLinearDrag;
    linkedBubble->rb->mass = tempMass;
    linkedBubble->graphics->setOn(true);
    BreakableEffect::OnBubbleDisabled();
}

// ---- The cage's hold

void MCPCageSpecialEffect::OnBlast(Vec2 direction) {
    if (cageBehavior) cageBehavior->Stun(direction);
}

// A combo may take the bubble out of the cage too.
void MCPCageSpecialEffect::OnBubbleDisabled() {
    if (cageBehavior) cageBehavior->release();
    MCPBubbleSpecialEffect::OnBubbleDisabled();
}

}  // namespace tile_templates::bubble_merge
