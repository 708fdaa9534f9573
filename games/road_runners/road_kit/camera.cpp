#include "games/road_runners/road_kit/camera.h"

#include "games/road_runners/road_kit/ingame.h"

namespace road_runners {

CameraRootController::CameraRootController() {
    smoothTime = 0.15f;
    keepsHeight = true;
    shakeDuration = 0.5f;
    shakeAmount = 0.25f;
    decreaseFactor = 1.5f;
}

bool CameraRootController::follows() { return isFollowPlayer && IngameManager::any->playing(); }

Routine CameraRootController::turnTo(Vec3 forward) {
    const Vec3 from = object().forward();
    for (float time = 0; time < cornerTime;) {
        time += frameTime();
        object().lookAt(object().position() + mix(from, forward, std::min(time / cornerTime, 1.0f)));
        co_await nextFrame();
    }
}

}  // namespace road_runners
