#pragma once
#include "engine/draw/model.h"
#include "games/endless_runners/hover_runner/hover_parts.h"
#include "games/kit/runner_camera.h"

namespace endless_runners::hover_runner {

class SkimvaultGameManager;
class SkimvaultCameraController;
constexpr float lastLane = 6;  // the middle of the outermost one
enum class SkimvaultItemType { COIN, LASER, MAGNET };

// The craft. It flies towards +x by itself; a finger on the left or right half of the screen moves it aside.
class SkimvaultPlayerController : public Component {
public:
    static inline Signal<> PlayerDied;

    Ref<SkimvaultGameManager> game;
    Ref<SkimvaultCameraController> cameraController;
    Ref<Object> laserPointTemplate, trailTemplate;
    Ref<Object> magnetSign;                 // shown while it draws coins
    float normalSpeed = 15, maxSpeed = 60;  // without and with the laser
    float turnSpeed = 10, turnAngle = 30;
    float speedIncreaseFactor = 1;      // at each change of the scenery
    bool disableCheckGameOver = false;  // it never falls

    float Speed() const { return InLaserMode() ? maxSpeed : normalSpeed; }
    bool InLaserMode() const { return laserTime > 0; }
    bool InMagnetMode() const { return magnetTime > 0; }

    void RefreshChara();  // takes the looks of the chosen character
    void SetSpeed(float speed) { normalSpeed = speed; }
    void IncreaseSpeed();
    void collect(SkimvaultItemType item);
    void Die(float disappearAfter);

    void started() override;
    void frame() override;
    void overlapEnter(const Overlap& hit) override;
    FIELDS(game, cameraController, laserPointTemplate, trailTemplate, magnetSign, normalSpeed, maxSpeed,
           turnSpeed, turnAngle, speedIncreaseFactor, disableCheckGameOver)

private:
    void steer();
    void countDown();
    void SetLaserState(bool active);
    void shoot();
    bool overGround() const;
    Routine fall();

    std::vector<Ref<Object>> listLaserPoint;
    Ref<Object> trail;
    float laserTime = 0, magnetTime = 0;  // what is left of them
    float tilt = 0;
    bool falling = false;
};

// Stands until the craft has got ahead of it.
class SkimvaultCameraController : public RunnerCamera {
public:
    Ref<SkimvaultGameManager> game;

    bool follows() override;
    FIELDS_OF(RunnerCamera, game)

private:
    bool isFollow = false;
};

}  // namespace endless_runners::hover_runner
