#pragma once
// Zigzag taxi: a bridge of planks grows upright, is laid down over the gap, and the taxi drives on if it
// fits.
#include "games/road_runners/road_kit/camera.h"
#include "games/road_runners/road_kit/ingame.h"
#include "games/road_runners/zigzag_taxi/platform.h"
#include "games/road_runners/zigzag_taxi/taxi.h"

namespace road_runners::zigzag_taxi {

class ZT_IngameManager : public IngameManager {
public:
    static constexpr float firstDistance = 5;  // to the first roof after the start

    std::vector<ZT_LevelConfiguration> listLevelConfiguration;
    std::vector<Ref<Object>> platformControllerTemplates;  // by size, the largest first
    Ref<Object> finishPlatformControllerTemplate;
    std::vector<Color> platformColors;  // in which the levels take turns
    Ref<Object> bridgeHeadControllerTemplate, itemControllerTemplate;
    Ref<ZT_PlayerController> taxi;
    Ref<CameraRootController> cameraRoot;
    Ref<Text> TextOverRank;
    Ref<Object> placeButton;
    Ref<Image> guest;             // on the last page: who waits on the last roof,
    std::vector<Picture> guests;  // by the names of all figures' animals
    Sound builtBridge, placedCenter, placedBridge, playerFalldown, playerExploded, guestInSight;

    Ref<ZT_PlatformController> CurrentPlatform, NextPlatform;
    int BridgeBuildingSpeed = 4;  // planks a second

    // A present in a run: they are the child's at once, and only the number counts up to them.
    int minRewardedCoins = 100, maxRewardedCoins = 150;
    int GetRewardedCoins() const;
    void IncreaseCollectedCoins(int amount, float delay);

    void OnPointerDownBuildBridgeButton();
    void OnPointerUpBuildBridgeButton();
    void OnClickPlaceBridgeButton();
    int planks() const { return head ? head->planks() : 0; }
    Gap gap() const;  // ahead
    bool takesBridge() const;

    void created() override;
    void begin(int level) override;
    void PlayingGame() override;
    void frame() override;
    void CompletedLevel() override;
    void ended(bool won) override;
    FIELDS_OF(IngameManager, listLevelConfiguration, platformControllerTemplates,
              finishPlatformControllerTemplate, platformColors, bridgeHeadControllerTemplate,
              itemControllerTemplate, taxi, cameraRoot, TextOverRank, placeButton, guest, guests, builtBridge,
              placedCenter, placedBridge, playerFalldown, playerExploded, guestInSight, minRewardedCoins,
              maxRewardedCoins, OnPointerDownBuildBridgeButton, OnPointerUpBuildBridgeButton,
              OnClickPlaceBridgeButton)

private:
    size_t guestNow() const { return (CurrentLevel + 3) % guests.size(); }  // the panda first
    Ref<ZT_PlatformController> placed(const Ref<Object>& platform, int coins, bool finish);
    void placeNext();
    void UpdateNextPlatform();
    void HandlePlayerDied();
    void BuildBridge();
    Routine CRRotateTheBridge();
    void layCoin(const ZT_BridgeHeadController& bridge, int plank);
    void giveBackWhatIsBehind();

    std::vector<Pool> platforms;
    Pool heads, coins;
    Ref<ZT_BridgeHeadController> head;  // that grows
    Ref<ZT_BridgeHeadController> laid;  // from the current platform
    std::vector<ZT_PlatformParams> listPlatformParams;
    size_t platformParamsIndex = 0;
    Vec3 nextPlatformPos{0};
    Color levelColor;
    float timeToCompleteLevel = 0, currentTime = 0;
    float timeCount = 0;  // since the last plank grew
    float uncounted = 0;  // coins that the number lacks
    bool isTouchingBuildButton = false, falling = false;
};

}  // namespace road_runners::zigzag_taxi
