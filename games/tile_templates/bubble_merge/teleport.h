#pragma once
#include "games/tile_templates/bubble_merge/bubble.h"

namespace tile_templates::bubble_merge {

// One of two mouths: what goes into it shoots out of its neighbour.
class MCPTeleportBehavior : public Component {
public:
    enum class PointPos { On, Left, Right };

    Ref<MCPTeleportBehavior> neighbour;
    Ref<Object> teleportPoint, forwardPoint;
    Ref<Object> upPos, downPos;  // on the portal's line

    Vec2 teleportPosition() const { return flat(teleportPoint->position()); }
    Vec2 forwardDirection() const { return normalized(flat(forwardPoint->position()) - teleportPosition()); }
    PointPos GetPointPos(Vec2 point) const;
    bool IsPointInside(Vec2 point) const { return GetPointPos(point) == GetPointPos(teleportPosition()); }
    void TeleportBubble(MCPBubbleBehavior& bubble);  // out of this one

    void overlapEnter(const Overlap& overlap) override;
    void overlapExit(const Overlap& overlap) override;
    FIELDS(teleportPoint, forwardPoint, upPos, downPos)

private:
    void setFree(MCPBubbleBehavior& bubble);

    std::vector<Ref<MCPBubbleBehavior>> teleportedBubbles;  // on their way out
};

}  // namespace tile_templates::bubble_merge
