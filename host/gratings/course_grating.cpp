// Lays a grating over every game of a course that has one, and over the games for amblyopia, whoever opens
// them.
#include "core/packages/native_scene_config.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "host/gratings/raster_manager.h"
#include "host/hot_update_controller.h"

namespace {
void layGrating() {
    if (!HotUpdateController::Instance) return;
    bool ordered = HotUpdateController::Instance->IsTraining() && !GameStatic::RasterCNName.empty();
    if (!ordered &&
        !NativeSceneManager::GetInstance().isOfType(sceneName(), NativeSceneConfig::Type::Amblyopia))
        return;
    if (!findOne<RasterManager>(true)) OtherTool::Instantiate("host/grating", {});
}
PhaseHook laying(Phase::sceneLoaded, 50, layGrating);  // before a headset takes all canvases into its view
}  // namespace
