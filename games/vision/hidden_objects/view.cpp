/*
 * Shakes a target around its resting place and fits the camera's size to the shape of the screen.
 * Both work in frame(), one until its time is up, the other when the shape has changed.
 */
#include "games/vision/hidden_objects/view.h"

#include "engine/base/smoothing.h"
#include "games/kit/whole_view.h"

namespace vision::hidden_objects {

void HOGShakeTarget::started() {
    strengthDefault = strength;
    shakeTimeDefault = shakeTime;
    if (!shakeTarget) shakeTarget = object();
    originPos = shakeTarget->position();
}

void HOGShakeTarget::StartShake() {
    isShaking = true;
    strength = strengthDefault;
    shakeTime = shakeTimeDefault;
}

void HOGShakeTarget::frame() {
    if (!isShaking) return;
    Vec3 offset{0};
    if (shakeTime > 0) {
        shakeTime -= frameTime();
        for (int axis = 0; axis < 3; axis++) offset[axis] = randomFloat(-strength[axis], strength[axis]);
        // The power makes it fade alike at any frame rate: 0.8 a frame at 60 a second, 0.64 at 30.
        strength *= std::pow(decay, 60 * frameTime());
    } else {
        shakeTime = 0;
        isShaking = false;
    }
    shakeTarget->setPosition(originPos + offset);
}

void HOGAspectRatios::frame() {
    Ref<Camera> cameraObject = get<Camera>();
    if (cameraObject->aspect() == fittedTo) return;
    fittedTo = cameraObject->aspect();
    bool listed = false;
    for (const CustomAspects& entry : customAspect) {
        // Compared in hundredths, so small differences don't matter: 16:9 is 178.
        if (rounded(fittedTo * 100) != rounded(entry.aspect.x / entry.aspect.y * 100)) continue;
        cameraObject->size = entry.cameraSize;
        listed = true;
    }
    if (Ref<WholeView> view = get<WholeView>()) view->setOn(!listed);
}

}  // namespace vision::hidden_objects
