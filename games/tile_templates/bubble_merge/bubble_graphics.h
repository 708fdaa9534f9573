#pragma once
#include "engine/draw/sprite.h"
#include "engine/physics/events.h"
#include "engine/world/routine.h"
#include "games/tile_templates/bubble_merge/level_data.h"

namespace tile_templates::bubble_merge {

class MCPTeleportBehavior;

// A bubble's soft skin: a disc whose rim gives way to the finger, to knocks, merges and teleports.
// The disc is drawn half a turn round, so a vertex v shows at −v.
class MCPBubbleGraphicsBehavior : public Drawn {
public:
    Picture skin;
    float radius = 0.5f;
    Ref<Sprite> icon;
    KeyCurve squishCurve, distanceCurve, mergeCurve, mergeScaleCurve;
    float maxDist = 1, maxForce = 0.1f;

    std::vector<Vec2> vertices;  // the middle, then the rim
    Ref<MCPTeleportBehavior> teleport;

    void SetData(const BubbleData& data);
    void SetTargetSquish(Vec2 direction, float force);
    void Squish(const Contact& contact);
    void DoMerge(Object& point, std::function<void()> onComplete = {});
    void AbortMerge();
    void SetTeleport(Ref<MCPTeleportBehavior> through);

    void created() override;
    void lateFrame() override;
    void paint(Painter& painter) override;
    Bounds localBounds() const override;
    FIELDS_OF(Drawn, skin, radius, icon, squishCurve, distanceCurve, mergeCurve, mergeScaleCurve, maxDist,
              maxForce)

private:
    void dent(Vec2 point, float depth);
    Routine SquishRoutine(Vec2 point, float impulse);
    Routine MergeRoutine(Ref<Object> point, std::function<void()> onComplete);

    std::vector<Vec2> verticesRef;
    std::vector<Painter::Corner> corners;
    Color color;
    Routine mergeRoutine;
};

}  // namespace tile_templates::bubble_merge
