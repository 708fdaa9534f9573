#include "shell/home/home/home_page.h"

#include "core/media/media_caches.h"
#include "core/session/login_regist_mgr.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "host/hu_mode_bgm.h"
#include "shell/ask_server.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/home/home/last_time.h"
#include "shell/panels.h"

namespace home::home {

namespace {
constexpr double updatePause = 3;  // days after "later"
constexpr int roundDone = 3;       // of the training's states
}  // namespace

// ---- The scene

void HomePageCtr::started() {
    LoginRegistMgr::GetInstance();  // the first request already goes out as the remembered user
    view = object().find("HomePage")->get<HomePageView>();
    view->LoginObj->setOn(!GameStatic::IsLogin);
    view->StatementObj->setOn(!GameStatic::IsMyUserStatement);
    PostHomePage();
}

void HomePageCtr::PostHomePage() {
    askServer(*this, "首页乐园", HttpsConfig::HomePage, [this](const std::string& answer) {
        HomePageManager::GetInstance().InitHomePage(answer);
        view->InitHomePageView();
    });
}

void HomePageCtr::OpenObject(Ref<Object> go) { openPanel(go); }
void HomePageCtr::CloseObject(Ref<Object> go) { closePanel(go); }

void HomePageCtr::destroyed() {
    TextureDataManager::GetInstance().ClearTexture();
    AudioDataManager::GetInstance().ClearAudio();
    forgetPanels();
}

// ---- What it shows

Routine HomePageView::InitHomePageView() {
    auto home = HomePageManager::GetInstance().HomePageResult;
    ViewStatusObj->setOn(!home->whereUploadVision);
    TrainingModeType mode = GameStatic::HomeModeType;  // training needn't wait for the moving pictures
    ToggleTrain->set(mode == TrainingModeType::TouristModel || mode == TrainingModeType::PendingModel);
    co_await TaskSystemGif->LoadGif("任务系统",
                                    HttpsConfig::ResourceUrl + "/Texture/Gif/HomePage/TaskSystem4.gif");
    co_await EnlightenmentGif->LoadGif(
        "启蒙学习", HttpsConfig::ResourceUrl + "/Texture/Gif/HomePage/EnlightenmentGif.gif");
    if (home->isWearMedal) co_await WearMedalGif->LoadGif("佩戴勋章", home->wearMedalAnimation);
    ActivityIco->setOn(!home->limitedActivityList.empty());
    InitVersionUpdate();
    PetStates->InitPetStates();
    if (!HUModeBgm::Instance) co_return;
    HUModeBgm::Instance->SetMute(home->whetherOpenSoftwareMusic == "1");
    HUModeBgm::Instance->PlayModelBgm(home->softwareMusic);
}

void HomePageView::InitVersionUpdate() {
    if (!GameStatic::IsMyUserStatement || daysSince("HomeVersionUpdate") < updatePause) return;
    int version = std::atoi(UtilityTool::PlatformUtility::GetVersion().c_str());
    if (version < HomePageManager::GetInstance().HomePageResult->androidVersion) openPanel(VersionUpdateObj);
}

void HomePageView::ContactTeacher(Ref<LoadTextureUrl> load) {
    if (!GameStatic::AddWeComImg.empty()) load->LoadImage("联系老师", GameStatic::AddWeComImg);
}

void HomePageView::ButViewStatus() {
    askServer(*this, "视力上报", HttpsConfig::VisionQwSend,
              HomePageConfig::VisionQwSendPlugin{.amblyopiaType = TextAmblyopiaType->text,
                                                 .age = TextAge->text,
                                                 .sex = ToggleGender->checked ? "男" : "女"},
              [](const std::string&) { OtherTool::WarningTip("感谢您的视力上报\n我们一直陪着你！"); });
}

// ---- The pet

void HomePetStates::InitPetStates() {
    auto home = HomePageManager::GetInstance().HomePageResult;
    Animation->VectorAnimLoad("宠物动画", home->beckonImg);
    TrainingModeType mode = GameStatic::HomeModeType;
    bool trains = mode != TrainingModeType::TouristModel && mode != TrainingModeType::PendingModel;
    TrainingModeType named =
        trains && mode != TrainingModeType::FullyOpenMode ? TrainingModeType::CustomMode : mode;
    std::string state(enumNames<TrainingModeType>[size_t(named)]);
    if (trains) state += std::to_string(home->trainingStats);
    if (trains && home->trainingStats == roundDone && home->nextRoundTrain && home->nextRemainSecond > 0)
        state = "RoundTrain";
    if (Ref<Object> bubble = Group->find(state)) bubble->setOn(true);
}

}  // namespace home::home
