// Lays a grating over every game of a course that has one, and over the games for amblyopia, whoever opens
// them.
#include "core/packages/native_scene_config.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "host/gratings/raster_manager.h"
#include "host/hot_update_controller.h"

namespace {
bool treatsAmblyopia(const std::string& scene) {
    for (const auto& config : NativeSceneManager::GetInstance().Configs)
        if (config.SceneName == scene) return config.type == NativeSceneConfig::Type::Amblyopia;
    return false;
}

void layGrating() {
    if (!HotUpdateController::Instance) return;
    bool ordered = HotUpdateController::Instance->IsTraining() && !GameStatic::RasterCNName.empty();
    if (!ordered && !treatsAmblyopia(sceneName())) return;
    if (!findOne<RasterManager>(true)) OtherTool::Instantiate("host/grating", {});
}
PhaseHook laying(Phase::sceneLoaded, 50, layGrating);  // before a headset takes all canvases into its view
}  // namespace
