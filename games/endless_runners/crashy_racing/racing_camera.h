#pragma once
#include "games/endless_runners/crashy_racing/crashy_racing.h"
#include "games/kit/runner_camera.h"

namespace endless_runners::crashy_racing {

// Keeps to the car's lane while it races, and looks at the wreck.
class RAC_CameraController : public RunnerCamera {
public:
    Ref<RAC_GameManager> game;
    float zoomInFov = 40;

    void started() override;
    void lateFrame() override;
    bool follows() override { return game->playing() || game->cameraAlwaysfollowPlayer; }
    FIELDS_OF(RunnerCamera, game, zoomInFov)

private:
    void ZoomIn();

    float defaultPlayerInViewport = 0;  // how high the car stands in the picture, 0 to 1
};

}  // namespace endless_runners::crashy_racing
