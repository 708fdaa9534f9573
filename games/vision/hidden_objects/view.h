#pragma once
// How the camera shows the play area.
#include "engine/base/json.h"
#include "engine/draw/camera.h"

namespace vision::hidden_objects {

// A tremble that dies down from frame to frame.
class HOGShakeTarget : public Component {
public:
    Ref<Object> shakeTarget;  // its own object if left out
    Vec3 strength{0};         // the farthest it goes on each axis
    float decay = 0.8f, shakeTime = 1;

    void StartShake();

    void started() override;
    void frame() override;
    FIELDS(shakeTarget, strength, decay, shakeTime, StartShake)

private:
    Vec3 originPos{0}, strengthDefault{0};
    float shakeTimeDefault = 0;
    bool isShaking = false;
};

// On the camera: sizes for certain shapes of screen. All others are left to the WholeView beside it.
class HOGAspectRatios : public Component {
public:
    struct CustomAspects {
        Vec2 aspect{16, 9};
        float cameraSize = 5;
        RECORD(aspect, cameraSize)
    };
    std::vector<CustomAspects> customAspect;

    void frame() override;
    FIELDS(customAspect)

private:
    float fittedTo = 0;  // a window may change its shape
};

}  // namespace vision::hidden_objects
