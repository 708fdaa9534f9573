#pragma once
#include "games/runner_templates_b/crashy_racing/racing_player.h"

namespace runner_templates_b::crashy_racing {

// Follows the player's car, shakes at the crash and looks at the wreck.
class RAC_CameraController : public Component {
public:
    Ref<RAC_PlayerController> playerTransform;
    float smoothTime = 0.1f;
    float shakeDuration = 0.1f, shakeAmount = 0.2f, decreaseFactor = 0.3f;
    float zoomInFov = 40;

    void started() override;
    void lateFrame() override;
    FIELDS(playerTransform, smoothTime, shakeDuration, shakeAmount, decreaseFactor, zoomInFov)

private:
    void ZoomIn();

    Vec3 place{0}, velocity{0}, originalDistance{0};
    float currentShakeDuration = 0;
    float defaultPlayerInViewport = 0;  // how high the car stands in the picture, 0 to 1
};

}  // namespace runner_templates_b::crashy_racing
