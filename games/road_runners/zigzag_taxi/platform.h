#pragma once
#include "engine/draw/model.h"
#include "engine/draw/world_text.h"
#include "engine/world/pool.h"
#include "games/road_runners/zigzag_taxi/rules.h"

namespace road_runners::zigzag_taxi {

// A roof. It rises out of the fog, and a bridge grows from its front edge.
class ZT_PlatformController : public Component {
public:
    ZT_PlatformSize platformSize = ZT_PlatformSize::Medium;
    float width = 4;
    Ref<Model> meshRenderer;      // in the level's colour
    Ref<Model> centerController;  // the marker in its middle
    Ref<Object> square;           // flashes when a bridge ends beside the marker
    bool IsFinishPlatform = false;
    bool IsReady = false;  // it has risen, and takes a bridge
    int coinItem = 0;      // on its bridge, when that ends in the middle of the next one

    float ZSize() const { return width / 2; }
    void OnSetup(int coins, bool finish, Color color);
    void CRMoveUp();
    void fadeMarker();   // a bridge ended on it
    void flashSquare();  // a bridge ended beside it

    void enabled() override;
    FIELDS(platformSize, width, meshRenderer, centerController, square)
};

// The head of a bridge, which its planks follow. It grows upright and is laid down over the gap.
class ZT_BridgeHeadController : public Component {
public:
    Ref<Object> bridgeBodyTemplate;
    Ref<WorldText> lengthText;
    std::vector<Ref<Object>> listBridgeBody;

    void OnSetup(ZT_PlatformController& from);
    void grow();
    void dropLast();                                               // a plank too many falls into the fog
    Routine lean(float from, float to, float seconds, Ease ease);  // degrees below the horizon
    int planks() const { return int(listBridgeBody.size()); }
    Vec3 end() const;  // of the last plank

    void created() override;
    void lateFrame() override;
    void disabled() override;
    FIELDS(bridgeBodyTemplate, lengthText)

private:
    void UpdateLength();

    Pool bodies;
    Quat facing{1, 0, 0, 0};
};

}  // namespace road_runners::zigzag_taxi
