#include "host/training/hu_train_end.h"

#include "core/session/module_manager.h"
#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "engine/draw/hidden.h"
#include "host/hot_update_controller.h"

void HUTrainEnd::Volume() {
    setAppVolume(1);
    pauseAllVideos();
    pauseAllSounds();
}

void HUTrainEnd::OpenTrainEndPanel() {
    Volume();
    holdTime(true);  // also when the game opens its scene anew
    setTimeScale(0);
    object().setOn(true);
    picture->LoadImage("休息一下", HttpsConfig::ResourceUrl + HttpsConfig::RestPicture);
    restTime = ModuleManager::GetInstance().BeginTrainResult.restTime;
    if (restTime <= 0) return ButtonCloseTrainEndPanel();
    if (HotUpdateController::Instance) HotUpdateController::Instance->ScreenSpaceOverlay();
    letGoOfWorld();
    resting = true;
    frame();
    GameStatic::IsGameVRPause = true;
    voice->LoadAudio("开始休息", HttpsConfig::ResourceUrl + HttpsConfig::RestBegins);
}

void HUTrainEnd::frame() {
    if (!resting) return;
    restTime -= frameTimeReal();
    std::string time = UtilityTool::TimeUtility::TimeOfMs1(float(std::max(restTime, 0.0)));
    constexpr int places[] = {0, 1, 3, 4};
    for (size_t i = 0; i < std::min(TextTrainEndList.size(), std::size(places)); i++)
        TextTrainEndList[i]->text = time[places[i]];
    if (restTime <= 0) ButtonCloseTrainEndPanel();
}

void HUTrainEnd::ButtonCloseTrainEndPanel() {
    if (resting) voice->LoadAudio("休息结束", HttpsConfig::ResourceUrl + HttpsConfig::RestEnds);
    leave();
    if (HotUpdateController::Instance) HotUpdateController::Instance->leaveToPlan();
}

void HUTrainEnd::leave() {
    restTime = 0;
    resting = false;
    object().setOn(false);
}
