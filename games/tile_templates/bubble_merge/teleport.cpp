#include "games/tile_templates/bubble_merge/teleport.h"

#include "games/tile_templates/bubble_merge/bubble_merge.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float enterTime = 0.15f, leaveTime = 0.15f;
constexpr float exitImpulse = 10;
}  // namespace

MCPTeleportBehavior::PointPos MCPTeleportBehavior::GetPointPos(Vec2 point) const {
    const Vec2 up = flat(upPos->position()), down = flat(downPos->position());
    const float side = (point.y - up.y) * (down.x - up.x) - (point.x - up.x) * (down.y - up.y);
    return side > 0 ? PointPos::Left : side < 0 ? PointPos::Right : PointPos::On;
}

void MCPTeleportBehavior::overlapEnter(const Overlap& overlap) {
    Ref<MCPBubbleBehavior> bubble = MCPBubbleBehavior::in(overlap);
    if (!neighbour || !bubble || !bubble->isFree() || bubble->graphics->teleport) return;
    std::erase(teleportedBubbles, bubble);
    bubble->DisablePhysics();
    bubble->rb->velocity = Vec2(0);
    bubble->graphics->SetTeleport(this);
    board().letGo(*bubble);
    Tween entering = bubble->motions.add(moveTo(bubble->object(), teleportPosition(), enterTime));
    entering.ease(Ease::InQuad).then(*this, [this, bubble] { neighbour->TeleportBubble(*bubble); });
}

void MCPTeleportBehavior::TeleportBubble(MCPBubbleBehavior& bubble) {
    if (!std::ranges::count(teleportedBubbles, Ref(bubble))) teleportedBubbles.push_back(bubble);
    bubble.object().setPosition(teleportPosition());
    bubble.rb->addImpulse(forwardDirection() * exitImpulse);
    bubble.graphics->SetTeleport(this);
    bubble.motions.add(after(leaveTime, [this, leaving = Ref(bubble)] { setFree(*leaving); }));
}

void MCPTeleportBehavior::overlapExit(const Overlap& overlap) {
    if (Ref<MCPBubbleBehavior> bubble = MCPBubbleBehavior::in(overlap)) setFree(*bubble);
}

void MCPTeleportBehavior::setFree(MCPBubbleBehavior& bubble) {
    if (!std::erase(teleportedBubbles, Ref(bubble)) || bubble.graphics->teleport != this) return;
    bubble.EnablePhysics();
    bubble.graphics->SetTeleport({});
}

}  // namespace tile_templates::bubble_merge
