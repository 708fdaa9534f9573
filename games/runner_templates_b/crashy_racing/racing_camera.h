#pragma once
#include "games/kit/runner_camera.h"
#include "games/runner_templates_b/crashy_racing/racing_game.h"

namespace runner_templates_b::crashy_racing {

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

}  // namespace runner_templates_b::crashy_racing
