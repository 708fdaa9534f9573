#include "core/packages/native_scene_config.h"
#include "engine/ui/pointer_events.h"
#include "host/hot_update_controller.h"

namespace {
constexpr double usual = 0.5;  // the second tap of a double tap is through by then

// The host's own pages wait in games too.
double timeToSeeOf(const Object& object) {
    const auto& host = HotUpdateController::Instance;
    bool waits =
        (host && object.isBelow(host->object())) || NativeSceneManager::GetInstance().isScreen(sceneName());
    return waits ? usual : 0;
}

[[maybe_unused]] const bool told = (timeToSee = timeToSeeOf, true);
}  // namespace
