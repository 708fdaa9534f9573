#pragma once
// Corridor pilot: a small ship in a long corridor, whose doors close while the world rolls towards it.
#include "games/jump/corridor_pilot/doors.h"
#include "games/jump/corridor_pilot/ship.h"
#include "games/jump/rolling_world/rolling_world.h"

namespace jump::corridor_pilot {

class ESPGameController : public RollingGame {
public:
    std::vector<Ref<Object>> doorArrayRight, doorArrayLeft, TwinDoorArray, laserArray, visualArrays;
    std::vector<Ref<Object>> helpers;  // give back a lost heart
    bool tintsLasers = false;
    Ref<ESPPlayerManager> player;
    Sound gameOverSfx;

    static constexpr float moveSpeedScale = 0.6f;

    ESPGameController()
        : RollingGame({.levelJump = 15, .speedStep = 0.5f, .cloneInterval = 6, .intervalStep = 0.3f}) {}
    float worldSpeed() const override;
    void crash();  // the last heart is lost

    void begin(int level) override;
    void frame() override;
    void ended(bool won) override;
    FIELDS_OF(RollingGame, doorArrayRight, doorArrayLeft, TwinDoorArray, laserArray, visualArrays, helpers,
              tintsLasers, player, gameOverSfx)

private:
    void cloneDoor();
    Routine cloneVisualTopLayer();
    Routine cloneLaser();
    Routine cloneHelpers();
    Ref<Object> place(const std::vector<Ref<Object>>& templates, Vec3 at, bool tinted = true);
    Routine leaveCorridor();

    float sinceBegin = 0, nextTick = 1;
    bool createVisualLayer = true, createLaser = true;
};

class ESPMenuManager : public Component {
public:
    std::string gameScene;
    void ClickOnStartButton() { loadScene(gameScene); }
    FIELDS(gameScene, ClickOnStartButton)
};

}  // namespace jump::corridor_pilot
