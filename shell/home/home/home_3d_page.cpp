#include "shell/home/home/home_3d_page.h"

#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/panels.h"

namespace home::home {

void Home3DPageController::started() {
    HomePageCtr::started();
    view->get<Home3DPage>()->SetModel();
}

void Home3DPageController::destroyed() {
    HomePageCtr::destroyed();
    OtherTool::RemoveTweens();
}

Routine Home3DPage::InitHomePageView() {
    RightMottonGroup->InitButtonState();  // training needn't wait for the moving pictures
    co_await TaskSystemGif->LoadGif("任务系统",
                                    HttpsConfig::ResourceUrl + "/Texture/Gif/HomePage/TaskSystemGif.gif");
    co_await showMedalAndNews();
    FullScreenPop->InitFullScreenPop();
    playMusic();
    co_await ChickenState->InitPetStates();
}

// ---- Training

void Home3DRightMottonGroup::InitButtonState() {
    CanTrain = canTrain();
    SetTrainModel();
}

void Home3DRightMottonGroup::SetTrainModel() {
    TrainModel->setOn(CanTrain);
    LockTrainModel->setOn(!CanTrain);
}

void Home3DRightMottonGroup::ButtonLoadModel() {
    if (CanTrain) EnterModelScene();
    else if (GameStatic::HomeModeType == TrainingModeType::PendingModel) openPanel(Customizing);
    else OtherTool::WarningTip("训练已上锁哟！\n一直陪着你！");
}

void Home3DRightMottonGroup::EnterModelScene() {
    PackageRequest::openScene(std::string(enumNames<TrainingModeType>[size_t(GameStatic::HomeModeType)]));
}

// ---- Models

Routine Home3DChickenState::InitPetStates() {
    showPetBubble(*DialogGroup);
    std::string model = HomePageManager::GetInstance().HomePageResult->modelName3d;
    bool placed = false;
    if (GameStatic::IsLogin && !model.empty()) placed = co_await ChickenPosParent->load(model);
    if (!placed) LocalityChickenState();
}

void Home3DModelView::InitModel() {
    for (const Ref<Object>& object : ToonRenderers) pet::shadeAsCartoon(*object);
}

}  // namespace home::home
