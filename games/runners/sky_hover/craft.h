#pragma once
#include "engine/draw/model.h"
#include "games/kit/runner_camera.h"
#include "games/runners/sky_hover/parts.h"

namespace runners::sky_hover {

class SkyHoverGameManager;
enum class SkyHoverPlayerState { Prepare, Living, Die };

// The craft flies towards +z by itself. A finger on the left or right half of the screen moves it that way.
class SkyHoverPlayerController : public Component {
public:
    static inline Ref<SkyHoverPlayerController> Instance;

    Ref<SkyHoverGameManager> game;
    float MovingSpeed = 0;
    float minForwardSpeed = 85, maxForwardSpeed = 200;
    float forwardSpeedIncreaseAmount = 5;
    int distanceToIncreaseForwardSpeed = 300;  // points
    float movingLeftAndRightSpeed = 30;
    float turingSpeed = 25, limitZAngle = 20;  // of its roll, in degrees
    float limitLeft = -95, limitRight = 95;
    float flashingTime = 2;  // seconds in which nothing touches it yet
    Ref<Object> lefTrail, rightTrail, playerExplodeTemplate;

    SkyHoverPlayerState PlayerState() const { return playerState; }
    void PlayerPrepare();  // takes the looks of the chosen craft
    void PlayerLiving();
    void PlayerDie();

    void created() override { Instance = *this; }
    void started() override { PlayerPrepare(); }
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(game, minForwardSpeed, maxForwardSpeed, forwardSpeedIncreaseAmount, distanceToIncreaseForwardSpeed,
           movingLeftAndRightSpeed, turingSpeed, limitZAngle, limitLeft, limitRight, flashingTime, lefTrail,
           rightTrail, playerExplodeTemplate)

private:
    void show(bool craft, bool trails);
    void speedUp();
    void steer();
    void lean(float roll);
    void flash();

    SkyHoverPlayerState playerState = SkyHoverPlayerState::Prepare;
    int speedSteps = 0;  // taken
    float roll = 0, rollAtRelease = 0, sinceRelease = 0;
    float flashingLeft = 0;
};

// Behind the craft; the view rolls with it.
class SkyHoverCameraController : public RunnerCamera {
public:
    bool follows() override;
    void lateFrame() override;
    FIELDS_OF(RunnerCamera)
};

}  // namespace runners::sky_hover
