#pragma once
#include "engine/physics/body.h"
#include "engine/physics/collider.h"
#include "engine/world/round.h"
#include "games/tile_templates/bubble_merge/bubble_graphics.h"
#include "games/tile_templates/bubble_merge/tuning.h"

namespace tile_templates::bubble_merge {

class MCPBubbleSpecialEffect;
class MCPRequirementBehavior;

// One bubble on the board. It comes from the board's pool, and goes back by Pop().
class MCPBubbleBehavior : public Component {
public:
    float bubbleSize = 0.8f;
    float forceMult = 1;
    Ref<CircleCollider> colliderRef, attractionTrigger;
    Ref<MCPBubbleGraphicsBehavior> graphics;
    Ref<Body> rb;

    BubbleData Data;
    bool IsMerging = false, isMagnetActive = true;
    Ref<MCPBubbleBehavior> mergingPartner;
    Ref<MCPBubbleSpecialEffect> bubbleSpecialEffect;
    Round motions;  // what others do to it, and must not do to the next bubble that this object shows
    int life = 0;   // counts those bubbles

    // The bubble whose body is in a contact, and the one whose picture is in an overlap.
    static Ref<MCPBubbleBehavior> in(const Contact& contact);
    static Ref<MCPBubbleBehavior> in(const Overlap& overlap);

    void Init(const BubbleData& data, bool quickAppearance, Vec2 startVelocity);
    void SwapData(const BubbleData& data, std::function<void()> onComplete);
    void Pop();
    void OnRequirementMet(MCPRequirementBehavior& requirementBehavior,
                          std::function<void()> completeRequirement);

    void SetTargetSquish(Vec2 touchWorldPos);
    void Launch(Vec2 startPosition);
    void OnAttractionSettingsChanged(const MCPAttractionSettings& settings);
    void EnablePhysics() { setPhysics(true); }
    void DisablePhysics() { setPhysics(false); }
    void StartMergin(MCPBubbleBehavior& partner);
    void ApplyEffect(MCPBubbleSpecialEffect& effect);
    void DisableEffect();

    Vec2 place() const { return flat(object().position()); }
    float speed() const { return speedAtStep; }  // before whatever it hit in this step slowed it
    bool Compare(const MCPBubbleBehavior& other) const {
        return Data.matches(other.Data.branch, other.Data.stageId);
    }
    bool CanBeMerge() const;
    bool IsActive() const;
    bool isFree() const { return object().shown() && !IsMerging && !bubbleSpecialEffect; }

    void physicsStep() override { speedAtStep = glm::length(rb->velocity); }
    void contactEnter(const Contact& contact) override;
    void overlapStay(const Overlap& overlap) override;
    void disabled() override;
    FIELDS(bubbleSize, forceMult, colliderRef, attractionTrigger, graphics, rb)

private:
    void setPhysics(bool on);
    void mergeWith(MCPBubbleBehavior& other);

    float speedAtStep = 0;
};

struct MCPBubblesPair {
    Ref<MCPBubbleBehavior> bubbleBehavior1, bubbleBehavior2;

    void finishMerge() const;  // the next stage takes the place of the first one
};

}  // namespace tile_templates::bubble_merge
