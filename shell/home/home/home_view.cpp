#include "shell/home/home/home_view.h"

#include "core/media/media_caches.h"
#include "core/session/login_regist_mgr.h"
#include "core/tools/utility_tool.h"
#include "host/hu_mode_bgm.h"
#include "shell/ask_server.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/home/home/last_time.h"
#include "shell/new_day.h"
#include "shell/panels.h"
#include "shell/teacher.h"

namespace home::home {

namespace {
constexpr double updatePause = 3;  // days after "later"
constexpr int roundDone = 3;       // of the training's states

std::string nameOf(TrainingModeType mode) { return std::string(enumNames<TrainingModeType>[size_t(mode)]); }

bool hasPlan(TrainingModeType mode) {
    return mode != TrainingModeType::TouristModel && mode != TrainingModeType::PendingModel;
}

std::string petState(TrainingModeType mode, const HomePageConfig::HomePageResult& home) {
    if (!hasPlan(mode)) return nameOf(mode);
    if (home.trainingStats == roundDone && home.nextRoundTrain && home.nextRemainSecond > 0)
        return "RoundTrain";
    return nameOf(mode == TrainingModeType::FullyOpenMode ? mode : TrainingModeType::CustomMode) +
           std::to_string(home.trainingStats);
}
}  // namespace

// ---- The scene

void HomePageCtr::started() {
    LoginRegistMgr::GetInstance();    // the first request already goes out as the remembered user
    GameStatic::PackageName.clear();  // or a page opened from here would lead back to an earlier course
    view = object().find("HomePage")->get<HomeView>();
    view->beforeAnswer();
    PostHomePage();
    openAnewEachDay(*this);
}

Routine HomePageCtr::PostHomePage() {
    auto show = [this](HttpFromConfig& answer) {
        HomePageManager::GetInstance().InitHomePage(answer.TextContent);
        view->InitHomePageView();
    };
    HttpFromConfig answer =
        co_await PooledHttpWeb::PostJson({.Name = "首页乐园",
                                          .Url = HttpsConfig::FormalUrl + HttpsConfig::HomePage,
                                          .Success = {*this, show}})
            .tied();
    if (answer.TextContent.empty()) view->noAnswer();
}

void HomePageCtr::OpenObject(Ref<Object> go) { openPanel(go); }
void HomePageCtr::CloseObject(Ref<Object> go) { closePanel(go); }

void HomePageCtr::destroyed() {
    TextureDataManager::GetInstance().ClearTexture();
    AudioDataManager::GetInstance().ClearAudio();
    forgetPanels();
}

// ---- What it shows

void HomeView::beforeAnswer() { LoginObj->setOn(!GameStatic::IsLogin); }

void HomeView::noAnswer() {
    LockedObj->setOn(false);
    Again->setOn(true);
}

void HomeView::InitVersionUpdate() {
    if (!GameStatic::IsMyUserStatement || daysSince("HomeVersionUpdate") < updatePause) return;
    int version = std::atoi(UtilityTool::PlatformUtility::GetVersion().c_str());
    if (version < HomePageManager::GetInstance().HomePageResult->androidVersion) openPanel(VersionUpdateObj);
}

void HomeView::ContactTeacher(Ref<LoadTextureUrl> load) { showTeachersCode(*load); }

Routine HomeView::showMedalAndNews() {
    auto home = HomePageManager::GetInstance().HomePageResult;
    if (home->isWearMedal) co_await WearMedalGif->LoadGif("佩戴勋章", home->wearMedalAnimation);
    ActivityIco->setOn(!home->limitedActivityList.empty());
    InitVersionUpdate();
}

void HomeView::playMusic() {
    if (!HUModeBgm::Instance) return;
    auto home = HomePageManager::GetInstance().HomePageResult;
    HUModeBgm::Instance->SetMute(home->whetherOpenSoftwareMusic == "1");
    HUModeBgm::Instance->PlayModelBgm(home->softwareMusic);
}

bool canTrain() { return hasPlan(GameStatic::HomeModeType); }

void showPetBubble(Object& bubbles) {
    auto home = HomePageManager::GetInstance().HomePageResult;
    if (Ref<Object> bubble = bubbles.find(petState(GameStatic::HomeModeType, *home))) bubble->setOn(true);
}

}  // namespace home::home
