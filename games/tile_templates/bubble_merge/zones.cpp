#include "games/tile_templates/bubble_merge/zones.h"

#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bubble_merge/sounds.h"
#include "games/tile_templates/bubble_merge/special_effects.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float keptInWind = 0.9f;  // of a bubble's speed, as it enters
constexpr float icePull = 10, iceSlideTime = 0.5f;
constexpr float restingSpeed = 0.05f;
}  // namespace

// ---- Fields

void FieldZone::overlapEnter(const Overlap& overlap) {
    Ref<MCPBubbleBehavior> bubble = MCPBubbleBehavior::in(overlap);
    if (!bubble || std::ranges::count(activeBubbles, bubble)) return;
    activeBubbles.push_back(bubble);
    entered(*bubble);
}

void FieldZone::overlapExit(const Overlap& overlap) {
    std::erase(activeBubbles, MCPBubbleBehavior::in(overlap));
}

void FieldZone::physicsStep() {
    for (const auto& bubble : activeBubbles)
        if (bubble->rb->active()) act(*bubble);
}

void FieldZone::pushAway(MCPBubbleBehavior& bubble, Vec2 from, float range) const {
    const Vec2 way = bubble.place() - from;
    const float falloff = range == 0 ? 0 : partOf(0, range, glm::length(way));
    bubble.rb->addImpulse(normalized(way) * (1 - falloff) * force * stepTime());
}

// On the line from the lower right corner through the lower left one, and on beyond it.
Vec2 MCPGravityZoneBehavior::GetClosestPoint(Vec2 position) const {
    auto corner = [&](float side) {
        return flat(object().toWorld(deep(boxCollider->offset + Vec2(side, -1) * boxCollider->size / 2.0f)));
    };
    const Vec2 positionA = corner(1), ray = corner(-1) - positionA;
    return positionA + ray * std::max(glm::dot(position - positionA, ray) / glm::dot(ray, ray), 0.0f);
}

void MCPGravityZoneBehavior::act(MCPBubbleBehavior& bubble) {
    pushAway(bubble, GetClosestPoint(bubble.place()), object().localScale().y);
}

void MCPGravityZoneRoundBehavior::act(MCPBubbleBehavior& bubble) {
    pushAway(bubble, flat(object().position()), circleCollider->radius);
}

void MCPWindZoneBehavior::entered(MCPBubbleBehavior& bubble) {
    board().ActivateMinDrag();
    bubble.rb->velocity *= keptInWind;
    bubble.rb->addImpulse(flat(object().right()) * initialForce * bubble.rb->drag * stepTime());
}

void MCPWindZoneBehavior::act(MCPBubbleBehavior& bubble) {
    board().ActivateMinDrag();
    const Vec2 start = flat(object().position()), endPosition = start + Vec2(boxCollider->size.x, 0);
    const float near =
        sideZoneSize == 0 ? 1 : partOf(sideZoneSize, 0, glm::distance(bubble.place(), endPosition));
    Vec2 push = flat(object().right()) * force;
    if (near > 0) push = push * near + Vec2(0, bubble.place().y > start.y ? sideForce : -sideForce);
    bubble.rb->addForce(push * stepTime());
}

// ---- Pads

void MCPIceZoneBehavior::contactEnter(const Contact& contact) {
    Ref<MCPBubbleBehavior> bubble = MCPBubbleBehavior::in(contact);
    if (!bubble || !bubble->isFree()) return;
    // One that was just freed and still lies against the pad would never get away.
    if (glm::length(contact.velocity) < restingSpeed) return;

    controller().iceSpecialEffect->health = 1;
    controller().iceSpecialEffect->ApplyEffect(*bubble);
    Ref<MCPIceSpecialEffect> ice = bubble->bubbleSpecialEffect->get<MCPIceSpecialEffect>();
    ice->PlayFadeAnimation();
    playSound("freezing");
    graphicsBounce.Bounce(*this);
    ParticlesController::PlayParticle(particleName).SetPosition(contact.point);
    ice->LaunchAndDisablePhysics(normalized(flat(object().position()) - bubble->place()) * icePull,
                                 iceSlideTime);
}

void MCPSpikesZoneBehavior::contactEnter(const Contact& contact) {
    Ref<MCPBubbleBehavior> bubble = MCPBubbleBehavior::in(contact);
    if (!bubble || !bubble->active()) return;
    MCPLevel& level = controller().Level;
    level.AddBubbleToQueue(bubble->Data);
    if (bubble->mergingPartner) level.AddBubbleToQueue(bubble->mergingPartner->Data);
    bubble->Pop();
    graphicsBounce.Bounce(*this);
    ParticlesController::PlayParticle(particleName).SetPosition(bubble->object().position());
    board().OnBubblePopped();
}

void MCPBounceZoneBehavior::contactEnter(const Contact& contact) {
    Ref<MCPBubbleBehavior> bubble = MCPBubbleBehavior::in(contact);
    if (!bubble || bubble->IsMerging) return;
    board().ActivateMinDrag();
    ParticlesController::PlayParticle(particleName)
        .SetPosition(object().position())
        .SetRotation(object().turn());
    const Vec3 way = object().position() - bubble->object().position() - randomInBall();
    bubble->rb->addImpulse(flat(normalized(way)) * force);
    graphicsBounce.Bounce(*this);
    playSound("platform bounce");
}

}  // namespace tile_templates::bubble_merge
