#pragma once
// Road skater: he rides to the right while the child holds and else to the left, past walls, obstacles and
// what comes the other way.
#include "engine/draw/sprite.h"
#include "games/road_runners/road_kit/ingame.h"
#include "games/road_runners/road_kit/items.h"
#include "games/road_runners/road_skater/skater.h"
#include "games/road_runners/road_skater/towns.h"
#include "games/road_runners/road_skater/traffic.h"

namespace road_runners::road_skater {

class H_S_IngameManager : public IngameManager {
public:
    std::vector<H_S_LevelConfiguration> listLevelConfiguration;
    int initialRoadAmount = 15;
    Color vehicleBurnedColor{0.5f, 0.5f, 0.5f, 1};
    std::vector<Ref<Town>> towns;  // in which the levels take turns
    std::vector<Color> evenings;   // another one after the last town
    Ref<Sprite> sea;
    Ref<Object> roadSection, finishRoad;  // around their middle
    Ref<Object> coinItem, magnetItem, shieldItem;
    std::vector<Ref<Object>> vehicles, obstacles;

    Ref<H_S_PlayerController> skater;
    Ref<SoundSource> musicSource;
    Ref<Object> healthPanel;  // its children are the hearts
    Ref<ModePanel> magnetMode, shieldMode;
    Ref<ProgressBar> levelSlider;
    Ref<Text> nextLevelText;
    Sound enableMagnetMode, enableShieldMode;

    void CreateNextRoad(bool isCreateObjects);
    void showLives(int lives);
    float finishZ() const;

    void created() override;
    void begin(int level) override;
    void PlayingGame() override;
    void frame() override;
    void CompletedLevel() override;
    void ended(bool won) override;
    int score() const override;
    void pickedUp(ItemController& item) override;
    bool magnetic() const override { return magnetMode->lasts(); }
    bool leftBehind(const Object& thing) const override;
    FIELDS_OF(IngameManager, listLevelConfiguration, initialRoadAmount, vehicleBurnedColor, towns, evenings,
              sea, roadSection, finishRoad, coinItem, magnetItem, shieldItem, vehicles, obstacles, skater,
              musicSource, healthPanel, magnetMode, shieldMode, levelSlider, nextLevelText, enableMagnetMode,
              enableShieldMode)

private:
    void layObjects(const H_S_RoadParametersConfiguration& params, Vec3 middle);
    void layGrounds(Vec3 middle);
    void recycle();

    H_S_LevelConfiguration config;
    std::vector<H_S_RoadParametersConfiguration> roads;
    size_t roadParamIndex = 0;
    Vec3 nextRoadPosition{0};
    bool finishLaid = false;

    Pool sections, coins, magnets, shields;
    std::vector<Pool> grounds, traffic, hindrances;
};

}  // namespace road_runners::road_skater
