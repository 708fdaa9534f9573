#include "host/training/hu_train_preparation.h"

#include "core/packages/package_request.h"
#include "core/session/module_manager.h"
#include "host/hot_update_controller.h"
#include "host/hu_mode_bgm.h"
#include "host/overlays/set_active_request.h"
#include "host/requests/hot_port_controller.h"
#include "host/training/hu_game_type_controller.h"

namespace {
constexpr int relaxation = 2;  // a kind of course: sound and video, with a clock of its own
}

void HUTrainPreparation::OpenTrainPreparationPanel() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenObject(object());
    const auto& answer = ModuleManager::GetInstance().PreparationBeforeTrainResult;
    picture->LoadImage("训练前准备图片", answer.preparationBeforeTrain);
    voice->LoadAudio("训练前准备音频", answer.trainingVideos);
}

void HUTrainPreparation::ButtonTrainPreparationPanel() {
    if (HotPortController::Instance)
        HotPortController::Instance->PostBeginTrain(HUGameTypeController::courseIds(),
                                                    {*this, [this] { OnBeginTrain(); }});
}

void HUTrainPreparation::ButtonCloseObj() {
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->CloseObject(object());
}

void HUTrainPreparation::disabled() {
    if (voice) voice->stop();
}

void HUTrainPreparation::OnBeginTrain() {
    ButtonCloseObj();
    if (!PackageRequest::Instance) return;
    const auto& course = ModuleManager::GetInstance().BeginTrainResult;
    if (course.courseType == relaxation) {
        PackageRequest::Instance->UpdatePackage("AudioVideo", {*this, [] {
                                                                   if (HUModeBgm::Instance)
                                                                       HUModeBgm::Instance->PauseBgm();
                                                               }});
    } else {
        PackageRequest::Instance->UpdatePackage(course.gameClientName,
                                                {*this, [this] { UpdatePackageAction(); }});
    }
}

void HUTrainPreparation::UpdatePackageAction() {
    if (HotUpdateController::Instance) HotUpdateController::Instance->ButtonEnterTraining();
    if (HUGameTypeController::Instance) HUGameTypeController::Instance->OpenPlayTypePanel();
}
