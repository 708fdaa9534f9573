#pragma once
// Towers: a steamer slides above the pile, and a tap drops it. A finished pile is eaten, and the next begins.
#include "engine/draw/camera.h"
#include "engine/draw/daylight.h"
#include "engine/draw/particles.h"
#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "games/jump/towers/block.h"
#include "games/kit/kit_game.h"

namespace jump::towers {

// A time of the day; each tower has the next.
struct Hour {
    Color top, bottom;  // of the sky
    Color sun, air;     // their light
    RECORD(top, bottom, sun, air)
};

class TowersGameManager : public KitGame {
public:
    std::vector<Picture> SkinTexture;  // by the block's number
    Ref<TowersObstacle> obstacleTemplate;
    Vec3 firstObstaclePosition{0, 5, 10};
    int minTowerSize = 5, maxTowerSize = 10;
    int minObstacleSpeed = 4, maxObstacleSpeed = 8;  // never the highest one
    Ref<Text> TextGameLevel;
    Ref<Camera> camera;  // rises and sinks with the sliding one
    std::vector<Hour> day;
    Ref<Daylight> light;
    Ref<Particles> steam, sparks;
    Sound buttonClick, blockDrop, blockHit, win, slip;

    void started() override;
    void begin(int level) override;
    void frame() override;
    FIELDS_OF(KitGame, SkinTexture, obstacleTemplate, firstObstaclePosition, minTowerSize, maxTowerSize,
              minObstacleSpeed, maxObstacleSpeed, TextGameLevel, camera, day, light, steam, sparks,
              buttonClick, blockDrop, blockHit, win, slip)

    // To read.
    Ref<TowersObstacle> sliding;  // none while one falls
    int towerSize = 0, number = 0;

private:
    void makeFirstBlock();
    void makeBlock();
    void onLanded(bool stands);
    void onSlipped(TowersObstacle& block);
    void clearTower();
    void follow();
    void showHour(float seconds);

    std::vector<Ref<TowersObstacle>> tower;
    int points = 0, towers = 0;
    float cameraHeight = 0, cameraGoal = 0, cameraSpeed = 0;
};

}  // namespace jump::towers
