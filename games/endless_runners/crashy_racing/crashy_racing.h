#pragma once
// Crashy racing: a car changes lanes on an endless road, past the traffic, and picks up coins.
#include "engine/world/pool.h"
#include "games/endless_runners/crashy_racing/racing_player.h"

namespace endless_runners::crashy_racing {

// The road is made of pieces that are laid again ahead once they lie behind the camera.
class RAC_GameManager : public RunnerGame {
public:
    Runner& runner() const override { return crashyRacing(); }

    int initialPathNumber = 9;  // pieces of road after the first one
    float minCarSpeed = 18, maxCarSpeed = 24;
    float treeAndRockFrequency = 0.5f, carFrequency = 0.5f, reverseCarFrequency = 0.2f,
          goldFrequency = 0.5f;  // chances
    int initialCarNumber = 50, initialGoldNumber = 15;

    float initialSpeed = 40, increaseSpeedFactor = 150;
    float turnTime = 0.3f;
    float horizontalThresholdSwipe = 30, verticalThresholdSwipe = 50;  // parts of the screen
    float rotateAngle = 15;
    bool cameraAlwaysfollowPlayer = true;

    Ref<RAC_PlayerController> playerController;
    Ref<Model> firstPath;
    Ref<Object> ground;  // under everything, comes along
    Ref<Object> leftLamp, rightLamp, gold;
    std::vector<Ref<Object>> treeAndRockArray, carArray;

    void StartGame() override;
    void created() override;
    void started() override;
    void frame() override;
    FIELDS_OF(RunnerGame, initialPathNumber, minCarSpeed, maxCarSpeed, treeAndRockFrequency, carFrequency,
              reverseCarFrequency, goldFrequency, initialCarNumber, initialGoldNumber, initialSpeed,
              increaseSpeedFactor, turnTime, horizontalThresholdSwipe, verticalThresholdSwipe, rotateAngle,
              cameraAlwaysfollowPlayer, playerController, firstPath, ground, leftLamp, rightLamp, gold,
              treeAndRockArray, carArray)

private:
    Routine CountScore();
    void CreateLamp(Object& path, float side);
    void CreateTreeAndRock(const Object& path);
    void createTraffic(float z);
    void takeBack(float limit);  // whatever lies behind

    std::vector<Ref<Object>> listPath;
    size_t listPathIndex = 0;  // the one that will be laid again next
    float zPathSize = 0;
    float previousCarLane = 0;
    std::vector<Pool> scenery, cars;
    Pool coins;
};

// The screens, and how fast the car is.
class RAC_UIManager : public RunnerScreens {
public:
    Runner& runner() const override { return crashyRacing(); }

    Ref<RAC_PlayerController> playerController;
    Ref<Text> velocityText;

    void created() override;
    void frame() override;
    FIELDS_OF(RunnerScreens, playerController, velocityText)

private:
    void showSpeed(float speed) { velocityText->text = std::to_string(int(speed)); }

    float timeCount = 0, maxSpeed = 0;
};

}  // namespace endless_runners::crashy_racing
