#pragma once
#include "games/kit/runner_camera.h"

namespace road_runners {

// The root that carries the camera. It follows the player in play, and turns with the road: all the time with
// `turnTime`, or at a corner with turnTo().
class CameraRootController : public RunnerCamera {
public:
    bool isFollowPlayer = true;
    float cornerTime = 0.75f;

    CameraRootController();
    bool follows() override;
    Routine turnTo(Vec3 forward);
    FIELDS_OF(RunnerCamera, isFollowPlayer, cornerTime)
};

// Turns an object slowly, as on a show table.
class CameraRotator : public Component {
public:
    float speed = -10;  // degrees a second

    void frame() override { object().rotate({0, speed * frameTime(), 0}); }
    FIELDS(speed)
};

}  // namespace road_runners
