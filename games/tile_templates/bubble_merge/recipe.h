#pragma once
// The recipe beside the board, and the icons that fly to it.
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/world/round.h"
#include "games/tile_templates/bubble_merge/level_data.h"
#include "games/tile_templates/bubble_merge/silent_bounce.h"
#include "games/tile_templates/tile_kit/pools.h"

namespace tile_templates::bubble_merge {

// One line: what is wanted, and how many are still missing.
class MCPRequirementBehavior : public Component {
public:
    Ref<Image> iconImage, bubbleImage;
    Ref<Text> totalAmountText;
    Ref<Object> checkmarkObject;

    Requirement requirement;
    int ID = 0;
    bool IsSetCompleted = false;
    bool iconInFlight = false;  // it takes no other bubble meanwhile

    void Init(const Requirement& shown, int id);
    bool Check(const BubbleData& data) const { return data.matches(requirement.branch, requirement.stageId); }
    bool IsDone() const;  // what it still needs is on the way
    void OnFlyingObjectHitted();

    FIELDS(iconImage, bubbleImage, totalAmountText, checkmarkObject)

private:
    JuicyBounce juicyBounce = MCPJuicyBounce();
};

class MCPFlyingObjectBehavior : public Component {
public:
    Ref<Image> iconImage;
    float duration = 1, delay = 0.05f;
    float scale = 0.4f, scaleDuration = 1.1f;
    KeyCurve scaleCurve;

    void Activate(const Picture& icon, MCPRequirementBehavior& requirementBehavior,
                  std::function<void()> onCompleted);

    void disabled() override { flight.end(); }
    FIELDS(iconImage, duration, delay, scale, scaleDuration, scaleCurve)

private:
    JuicyBounce juicyBounce = MCPJuicyBounce();
    Round flight;
};

struct MCPObjectData {
    MCPBranch branch{};
    Ref<Object> source;
    RECORD(branch, source)

    ObjectPool pool;
};

struct MCPFlyingObjects {
    Ref<Object> containerTransform;
    MCPObjectData defaultCase;
    std::vector<MCPObjectData> customCases;  // for ingredients with an icon of their own
    RECORD(containerTransform, defaultCase, customCases)

    void Initialise();
    MCPObjectData& GetObjectData(MCPBranch branch);
    void Activate(Vec3 position, const Picture& icon, MCPRequirementBehavior& requirementBehavior,
                  std::function<void()> onCompleted);
    void Clear();  // none of them arrives
};

}  // namespace tile_templates::bubble_merge
