#include "host/training/hu_pause_type.h"

#include "core/session/module_manager.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "host/headset/vr_camera_control.h"
#include "host/hot_update_controller.h"
#include "host/overlays/set_active_request.h"
#include "host/requests/hot_port_controller.h"
#include "host/training/hu_play_type.h"

void HUPauseType::OpenPlayTypePanel(float courseTime) {
    object().setOn(true);
    wasMuted = appVolume() == 0;
    setAppVolume(0);
    OtherTool::VideoPlayerVolume(true);
    TextPauseTime->text = "倒计时：" + UtilityTool::TimeUtility::TimeOfMs2(courseTime);
}

void HUPauseType::ButtonTrainGraphicCourse() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenObject(GraphicCourse);
    picture->LoadImage("图文教程", ModuleManager::GetInstance().BeginTrainResult.img);
}

void HUPauseType::ButtonTrainVideoTutorial() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenObject(VideoTutorial);
    video->VideoLoading("视频教程", ModuleManager::GetInstance().BeginTrainResult.videoCaptions);
}

void HUPauseType::ButtonTeacher() {
    if (HotUpdateController::Instance) HotUpdateController::Instance->ButTouchTeacher();
}

void HUPauseType::ButtonContinueTraining() {
    if (VRCameraControl::Instance) VRCameraControl::Instance->CloseGamePausePanel();
    if (!wasMuted) setAppVolume(1);
    OtherTool::VideoPlayerVolume(false);
    object().setOn(false);
    PlayType->ContinueTraining();
}

void HUPauseType::ButtonExitTraining() {
    object().setOn(false);
    if (HotPortController::Instance) HotPortController::Instance->courseLeft();
    if (HotUpdateController::Instance) HotUpdateController::Instance->leaveToPlan();
}
