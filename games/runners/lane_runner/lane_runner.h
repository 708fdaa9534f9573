#pragma once
// Lane runner: a panda brings breakfast through the lanes of an old town. Swipes change the lane, jump and
// roll; coins count, and the first thing that it runs into ends the run.
#include "engine/draw/material.h"
#include "engine/media/sound.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "games/kit/kit_game.h"
#include "games/runners/lane_runner/road.h"
#include "games/runners/lane_runner/runner.h"

namespace runners::lane_runner {

// Behind the runner, and softly after it.
class ER_CameraFollow : public Component {
public:
    Ref<Object> target;
    Ref<ER_GameController> game;
    float angle = 15, distance = -4, height = 2.5f, camX = 0;

    void ActiveShake();

    void started() override;
    void lateFrame() override;
    FIELDS(target, game, angle, distance, height, camX, ActiveShake)

private:
    Vec3 goal() const;
    Vec3 posCamera{0};
    float shake = 0;  // seconds left
};

class ER_GameController : public KitGame {
public:
    std::vector<Sound> sound_List;  // the first five are those of a crash
    Ref<ER_PatternSystem> patSysm;
    Ref<ER_CameraFollow> cameraFol;
    Ref<ER_Controller> runner;
    float starterSpeed = 5, starterLife = 1;  // units a second
    float speedAddEveryDistance = 300, speedAdd = 0.5f, speedMax = 20;
    std::vector<Material> roadMaterials, tunnelMaterials;
    std::vector<Picture> roadImgs, tunnelImgs;  // one of them is drawn for each run
    Ref<Text> Text_ProgressBar;
    Ref<ProgressBar> Image_ProgressBar;

    // ---- Of this run
    float speed = 5, life = 1;
    float coin = 0, distance = 0;
    float multiplyValue = 1;
    int countAddSpeed = 0;

    void PlayingSound(const std::string& soundName);
    void playDeathSound();
    void addCoins(float coins);
    float speedHere() const;  // without a sprint
    void GameOver();

    void created() override { ChangeGS(); }
    Task<bool> prepare() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, sound_List, patSysm, cameraFol, runner, starterSpeed, starterLife,
              speedAddEveryDistance, speedAdd, speedMax, roadMaterials, tunnelMaterials, roadImgs, tunnelImgs,
              Text_ProgressBar, Image_ProgressBar)

private:
    void ChangeGS();
    float percentCount = 0, distanceCheck = 0;
};

}  // namespace runners::lane_runner
