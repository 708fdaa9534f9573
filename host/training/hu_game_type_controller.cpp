#include "host/training/hu_game_type_controller.h"

#include "core/session/module_manager.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "host/overlays/set_active_request.h"
#include "host/requests/hot_port_controller.h"

namespace {
bool isFreeChoice() {  // of courses: the one that was asked for is trained, whichever is current
    return GameStatic::HomeModeType == TrainingModeType::CustomMode ||
           GameStatic::HomeModeType == TrainingModeType::ThemeModel;
}
const auto& current() { return ModuleManager::GetInstance().CheckCurrentGameResourceResult; }
}  // namespace

ModuleConfig::PreparationBeforeTrainPlugin HUGameTypeController::preparationIds() {
    return {isFreeChoice() ? current().requestGameResourceId : current().gameResourceId,
            current().trainModelConfigCourseId};
}

ModuleConfig::CoursePlugin HUGameTypeController::courseIds() {
    if (isFreeChoice()) return {"", current().trainModelConfigCourseId};
    if (GameStatic::HomeModeType != TrainingModeType::Overlay) return {current().gameResourceId, ""};
    return {current().gameResourceId, current().trainModelConfigCourseId};
}

void HUGameTypeController::PlayGameBgm() {
    if (GameStatic::IsGameBgm) GameBgmSet->PlayGameBgm();
}

void HUGameTypeController::PauseGameBgm() {
    if (GameStatic::IsGameBgm) GameBgmSet->PauseGameBgm();
}

void HUGameTypeController::OpenGameBgmSetPanel(bool isActive) {
    if (!GameStatic::IsGameBgm) return;
    isActive ? GameBgmSet->OpenGameBgmSetPanel() : GameBgmSet->ButtonClosePanel();
}

void HUGameTypeController::OpenTrainPreparationPanel() {
    if (!isFreeChoice() && current().gameResourceId != current().requestGameResourceId)
        OtherTool::WarningTip("检测上个课程正在训练中\n已自动跳转当前使用课程");
    if (HotPortController::Instance)
        HotPortController::Instance->PostPreparationBeforeTrain(preparationIds(),
                                                                {*this, [this] { OnPreparationPanel(); }});
}

void HUGameTypeController::OpenTrainEndPanel() {
    if (!HotPortController::Instance) return;
    ending = true;
    HotPortController::Instance->PostEndTrain(courseIds(), {*this, [this] {
                                                                if (std::exchange(ending, false))
                                                                    OnTrainEndPanel();
                                                            }});
}

void HUGameTypeController::ButtonCloseObj(Ref<Object> panel) {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->CloseObject(panel);
}

void HUGameTypeController::leaveCourse() {
    ending = false;
    PlayType->leave();
    TrainEnd->leave();
    ButtonCloseObj(TrainPreparation->object());
    OpenGameBgmSetPanel(false);
}
