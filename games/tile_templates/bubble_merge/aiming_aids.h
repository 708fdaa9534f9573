#pragma once
// What helps the child to aim: the arrow at the pulled bubble, and the hint for one who hesitates.
#include "games/tile_templates/bubble_merge/bubble.h"
#include "games/tile_templates/tile_kit/particle_effects.h"

namespace tile_templates::bubble_merge {

// One mark of the arrow; it lights up over its part of the pull.
struct MCPArrowData {
    Ref<Sprite> spriteRenderer;
    float startValue = 0, endValue = 1;
    RECORD(spriteRenderer, startValue, endValue)

    Color defaultColor;

    void UpdateState(float state) const { lightUp(state, defaultColor.a); }
    void UpdateTutorialState(float state) const { lightUp(state, 0.5f); }

private:
    void lightUp(float state, float alpha) const;
};

class MCPTrajectoryController : public Component {
public:
    Ref<Object> trajectoryObject;  // it points down
    std::vector<MCPArrowData> arrows;
    float trajectoryMinDistance = 0.5f, trajectoryMaxDistance = 2.5f;

    void Init();
    void BeginDrag() { enableTrajectory = true; }
    void Drag(Vec2 characterPosition, Vec2 direction, float force);
    void EndDrag();

    FIELDS(trajectoryObject, arrows, trajectoryMinDistance, trajectoryMaxDistance)

private:
    bool enableTrajectory = false;
};

// Marks the two like bubbles that are closest to each other.
class MCPHighlightedPair : public Component {
public:
    static constexpr float HIGHLIGHT_DELAY = 10;

    void ActivateWithDelay(float delay = HIGHLIGHT_DELAY);
    void ActivateIfPairExists();
    void Disable();
    void Reset();
    bool marks(const MCPBubbleBehavior& bubble) const {
        return marked.bubbleBehavior1 == bubble || marked.bubbleBehavior2 == bubble;
    }

    FIELDS()

private:
    void Activate(const MCPBubblesPair& pair);

    MCPBubblesPair marked;
    ParticleCase firstParticleCase, secondParticleCase;
    Timer delayTweenCase;
};

}  // namespace tile_templates::bubble_merge
