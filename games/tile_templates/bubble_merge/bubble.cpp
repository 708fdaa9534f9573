/*
 * Carries a bubble from its start to its pop, and brings like ones together. Init makes a pooled
 * object fresh; then the attraction trigger pulls matching bubbles closer, and a contact between
 * them starts the merge. The two are tied as partners while their graphics play, after which the
 * board makes the successor and both are popped. An effect on a bubble can decide whether it may
 * merge or be picked.
 */
#include "games/tile_templates/bubble_merge/bubble.h"

#include "games/kit/name_has.h"
#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bubble_merge/screens.h"
#include "games/tile_templates/bubble_merge/sounds.h"
#include "games/tile_templates/bubble_merge/special_effects.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr const char* bubbleTag = "Respawn";
constexpr float keptVelocity = 0.35f;  // of the bubble that it was made from
constexpr float quickGrowTime = 0.15f, growTime = 0.5f, swapTime = 0.15f;
constexpr float triggerPerDistance = 2;
}  // namespace

Ref<MCPBubbleBehavior> MCPBubbleBehavior::in(const Contact& contact) {
    return contact.other.tag == bubbleTag ? contact.other.get<MCPBubbleBehavior>() : nullptr;
}

Ref<MCPBubbleBehavior> MCPBubbleBehavior::in(const Overlap& overlap) {
    // The collider met here sits on a child, so the behaviour is found on its parent.
    if (overlap.other.tag != bubbleTag || !nameHas(overlap.other, "Graphics")) return {};
    return overlap.other.parent()->get<MCPBubbleBehavior>();
}

// ---- Its life

void MCPBubbleBehavior::Init(const BubbleData& data, bool quickAppearance, Vec2 startVelocity) {
    // The object may have had an earlier life, so its old effect and tweens end before new data
    // goes in.
    DisableEffect();
    motions.end();
    life++;
    Data = data;
    object().name = data.icon.name();
    IsMerging = false;
    isMagnetActive = true;
    mergingPartner = {};

    rb->type = BodyType::dynamic;
    // A parent speed of 2 leaves the new bubble 0.7.
    rb->velocity = startVelocity * keptVelocity;
    EnablePhysics();
    OnAttractionSettingsChanged(controller().ActiveAttractionSettings());

    if (startVelocity != Vec2(0))
        ParticlesController::PlayParticle("Bubble Merge").SetPosition(object().position());
    graphics->SetData(data);
    graphics->SetTeleport({});
    graphics->icon->object().setOn(true);
    motions.add(scaleTo(object(), bubbleSize, quickAppearance ? quickGrowTime : growTime)
                    .from(0.0f)
                    .ease(Ease::OutBack));
}

void MCPBubbleBehavior::SwapData(const BubbleData& data, std::function<void()> onComplete) {
    // The data is copied into the callback, which runs after the caller's reference may be gone.
    // If a merge has begun by then, onComplete isn't called.
    motions.add(scaleTo(object(), 1, swapTime).alone().then(*this, [this, data, onComplete] {
        if (IsMerging) return;  // it met its like meanwhile, and rises by that
        Init(data, true, rb->velocity);
        if (onComplete) onComplete();
    }));
}

void MCPBubbleBehavior::Pop() {
    // A bubble that is already off is left alone, so a second Pop does nothing.
    if (!object().on()) return;
    if (std::exchange(IsMerging, false)) {
        graphics->AbortMerge();
        if (Ref<MCPBubbleBehavior> partner = std::exchange(mergingPartner, nullptr)) {
            // Both links are cut before the partner pops, or the two would go on popping each
            // other.
            partner->mergingPartner = {};
            partner->Pop();
        }
    }
    DisableEffect();
    object().setOn(false);
    board().RemoveBubble(*this);
    playSound("bubble pop");
}

void MCPBubbleBehavior::disabled() {
    motions.end();
    // Also covers bubbles switched off without Pop, as when the board is cleared. After Pop the
    // effect is already gone and this does nothing.
    DisableEffect();
}

void MCPBubbleBehavior::OnRequirementMet(MCPRequirementBehavior& requirementBehavior,
                                         std::function<void()> completeRequirement) {
    // Popping switches the object off but leaves its position and Data, which the flying icon
    // still needs.
    Pop();
    controller().gameScreen->flyingObjects.Activate(object().position(), Data.icon, requirementBehavior,
                                                    std::move(completeRequirement));
}

// ---- The finger

void MCPBubbleBehavior::SetTargetSquish(Vec2 touchWorldPos) {
    if (bubbleSpecialEffect) return;
    const Vec2 pull = place() - touchWorldPos;
    graphics->SetTargetSquish(normalized(pull), controller().effectOfPull(glm::length(pull)));
}

void MCPBubbleBehavior::Launch(Vec2 startPosition) {
    const MCPBubblesPhysicsData& physics = controller().bubblesPhysicsData;
    const MCPControlsData& controls = controller().controlsData;
    const Vec2 pull = place() - startPosition;
    // The clamped strength also picks the point on the curve. With limits of 2 and 10, a product
    // of 15 becomes 10 and reads the curve at 1, while 1 becomes 2 and reads it at 0.2.
    const float strength =
        std::clamp(glm::length(pull) * controls.controlsPower, physics.ForceMin(), physics.ForceMax());
    const float effect = controls.controlsCurve.at(partOf(0, physics.ForceMax(), strength));
    rb->addImpulse(normalized(pull) * strength * effect * forceMult);
    graphics->SetTargetSquish(normalized(pull), 0);
}

// ---- Ice, crates and cages

void MCPBubbleBehavior::ApplyEffect(MCPBubbleSpecialEffect& effect) {
    DisableEffect();
    bubbleSpecialEffect = effect;
    effect.OnCreated();
    controller().OnSpecialEffectAdded();
}

void MCPBubbleBehavior::DisableEffect() {
    // Emptied before the effect is told, so a call back into the bubble finds no effect left.
    if (auto effect = std::exchange(bubbleSpecialEffect, nullptr)) effect->OnBubbleDisabled();
}

bool MCPBubbleBehavior::CanBeMerge() const {
    // With an effect, that alone decides and IsMerging isn't asked.
    return object().shown() && (bubbleSpecialEffect ? bubbleSpecialEffect->IsMergeAllowed() : !IsMerging);
}

bool MCPBubbleBehavior::IsActive() const {
    return !bubbleSpecialEffect || bubbleSpecialEffect->IsBubbleActive();
}

// ---- Other bubbles

void MCPBubbleBehavior::setPhysics(bool on) {
    colliderRef->setOn(on);
    attractionTrigger->setOn(on);
}

void MCPBubbleBehavior::OnAttractionSettingsChanged(const MCPAttractionSettings& settings) {
    attractionTrigger->object().setOn(settings.AttractionEnabled);
    attractionTrigger->radius = triggerPerDistance * settings.MaxAtrDistance;
}

void MCPBubbleBehavior::overlapStay(const Overlap& overlap) {
    // Just the body's own overlaps count, not those of its trigger, and a bubble that is merging
    // no longer pulls.
    if (&overlap.mine != colliderRef.get() || !isMagnetActive || IsMerging) return;
    if (!nameHas(overlap.other, "Attraction Trigger")) return;
    Ref<MCPBubbleBehavior> other = overlap.other.parent()->get<MCPBubbleBehavior>();
    if (!Compare(*other) || !other->isMagnetActive) return;

    const MCPAttractionSettings& settings = controller().ActiveAttractionSettings();
    const Vec2 way = other->place() - place();
    if (glm::length(way) > settings.MaxAtrDistance) return;
    // Grows from 0 at the greatest distance to 1 at the centre: with a limit of 2, a distance of
    // 0.5 gives 0.75 of the way from the least to the greatest force.
    const float nearness = partOf(settings.MaxAtrDistance, 0, glm::length(way));
    const float force = mix(settings.MinMaxAttractionForce.x, settings.MinMaxAttractionForce.y, nearness);
    // Multiplied by the step's time, so the pull doesn't depend on the step length. The equal and
    // opposite push on the other keeps their joint motion unchanged.
    rb->addImpulse(normalized(way) * force * stepTime());
    other->rb->addImpulse(-normalized(way) * force * stepTime());
}

void MCPBubbleBehavior::contactEnter(const Contact& contact) {
    if (Ref<MCPBubbleBehavior> other = in(contact)) {
        // The effect hears of the hit before the merge test, so what it changes already counts
        // there.
        if (bubbleSpecialEffect) bubbleSpecialEffect->OnBubbleCollided(*other);
        const Ref<MCPBubbleSpecialEffect> effect = other->bubbleSpecialEffect;
        if (CanBeMerge() && other->CanBeMerge() && Compare(*other)) mergeWith(*other);
        else if (!IsMerging && effect && effect->effectType != MCPBubbleSpecialEffect::Type::Cage)
            graphics->Squish(contact);
    } else if (!IsMerging) {
        graphics->Squish(contact);
    }
    playSound("bubble hit");
}

void MCPBubbleBehavior::StartMergin(MCPBubbleBehavior& partner) {
    mergingPartner = partner;
    IsMerging = true;
    // The finger must lose the bubble now, or it could still aim and launch one that is merging.
    board().letGo(*this);
}

void MCPBubbleBehavior::mergeWith(MCPBubbleBehavior& other) {
    StartMergin(other);
    other.StartMergin(*this);
    // The first carries on with the mean of both: speeds of 4 and 0 give 2, which the successor
    // inherits in part. The other stops and loses its colliders, so it can't push its partner
    // away.
    rb->velocity = (rb->velocity + other.rb->velocity) / 2.0f;
    other.rb->velocity = Vec2(0);
    other.DisablePhysics();
    other.graphics->DoMerge(object());
    other.graphics->icon->object().setOn(false);
    // One of the two gets the callback, so the merge is finished once. It holds its own copy of
    // the pair.
    graphics->DoMerge(other.object(), [pair = MCPBubblesPair{this, other}] { pair.finishMerge(); });
}

void MCPBubblesPair::finishMerge() const {
    playSound("bubble merge");
    // Comes before the pop, since the board reads the first one's data and velocity and counts on
    // both still being in its list.
    board().OnBubblesMerged(*bubbleBehavior1, bubbleBehavior1->place());
    bubbleBehavior2->Pop();  // and with it its partner
}

}  // namespace tile_templates::bubble_merge
