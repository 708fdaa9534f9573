#include "host/hot_update_controller.h"

#include "core/media/asset_bundle.h"
#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "engine/base/names.h"
#include "engine/device/analytics.h"
#include "engine/device/device.h"
#include "engine/device/input.h"
#include "engine/media/sound.h"
#include "engine/physics/physics.h"
#include "engine/ui/pointer_events.h"
#include "host/hu_mode_bgm.h"
#include "host/overlays/hu_load_info.h"
#include "host/overlays/hu_system_set.h"
#include "host/overlays/hu_warning_tip.h"
#include "host/reports/click_log.h"
#include "host/training/hu_coutse_train.h"
#include "host/training/hu_game_type_controller.h"

namespace {
constexpr float maintenanceFrom = 5;  // seconds after the start; then every opened scene asks for it
constexpr float analyticsStart = 0.3f;
}  // namespace

void HotUpdateController::created() {
    ComponentSingleton::created();
    Services::courses = *this;
    keepForever(object());
    canvas = get<Canvas>();
    prepareAnalytics(appKey);
}

void HotUpdateController::started() {
    HULoadInfo::Instance->InitHULoadInfo();
    HUWarningTip::Instance->InitWarmTip();
    after(maintenanceFrom, [this] {
        onSceneLoaded(*this, [](const std::string&) {
            if (HUSystemSet::Instance) HUSystemSet::Instance->OpenSystemMaintenance();
        });
    });
}

// ---- Into a game and out of it

void HotUpdateController::ButtonEnterTraining() {
    training = true;
    if (HUModeBgm::Instance) HUModeBgm::Instance->PauseBgm();
    InitGlobalConfig();
    PlayGameBgm();
}

void HotUpdateController::ButtonExitTraining() {
    training = false;
    GameStatic::InputModel = InputModel::Keyboard;
    GameStatic::IsGameVRPause = false;
    if (HUModeBgm::Instance) HUModeBgm::Instance->PlayBgm();
    ScreenSpaceOverlay();
    InitGlobalConfig();
    PauseGameBgm();
}

void HotUpdateController::leaveToPlan() {
    auto mode = GameStatic::HomeModeType;
    bool hasPlan = mode != TrainingModeType::TouristModel && mode != TrainingModeType::PendingModel;
    leaveTo(hasPlan ? std::string(enumNames<TrainingModeType>[size_t(mode)]) : "");
}

void HotUpdateController::leaveTo(const std::string& scene) {
    leftScene = sceneName();
    ButtonExitTraining();
    if (!PackageRequest::Instance) return;
    if (scene.empty()) return LoginRegistMgr::openHome();
    // The game runs on while the page is fetched. One that restarts then sets its stored sound switch again.
    auto unmute = [this] { after(0, [] { setAppVolume(1); }); };
    PackageRequest::Instance->UpdatePackage(scene, {*this, unmute});
}

void HotUpdateController::leaveCourse() {
    if (training) leftScene = sceneName();
    if (gameType) gameType->leaveCourse();
    if (HUCoutseTrain::Instance) HUCoutseTrain::Instance->stop();
    ButtonExitTraining();
}

void HotUpdateController::InitGlobalConfig() {
    OtherTool::RemoveTweens();
    setAppVolume(1);
    holdTime(false);
    setTimeScale(1);
    setGravity3D({0, -9.81f, 0});
    GameStatic::IsGameMain = true;
    GameStatic::GameTrainScore = "0";
    AssetBundleManager::GetInstance().UnloadAssetBundle();
    forgetContent();
    ClientLogManager::GetInstance().ClearLogData();
    TextureDataManager::GetInstance().ClearTexture();
    AudioDataManager::GetInstance().ClearAudio();
}

// ---- What lies over a course

void HotUpdateController::ResetGameTypeView() {
    if (gameType || (gameType = findOne<HUGameTypeController>(true))) return;
    Ref<Object> view = OtherTool::Instantiate(PathStatic::LocalPath::GAMETYPEVIEW, object());
    if (!view) return;
    view->setFirst();  // the host's other overlays lie above it
    gameType = view->get<HUGameTypeController>();
}

void HotUpdateController::OpenDescribePanel() {
    ResetGameTypeView();
    if (gameType) gameType->OpenDescribePanel();
}

void HotUpdateController::OpenTrainPreparationPanel() {
    ResetGameTypeView();
    if (gameType) gameType->OpenTrainPreparationPanel();
}

void HotUpdateController::PlayGameBgm() {
    ResetGameTypeView();
    if (gameType) gameType->PlayGameBgm();
}

void HotUpdateController::PauseGameBgm() {
    ResetGameTypeView();
    if (gameType) gameType->PauseGameBgm();
}

void HotUpdateController::OpenGameBgmSetPanel(bool isActive) {
    ResetGameTypeView();
    if (gameType) gameType->OpenGameBgmSetPanel(isActive);
}

// ---- The canvas

void HotUpdateController::ScreenSpaceOverlay() { canvas->kind = Canvas::Kind::overlay; }
bool HotUpdateController::IsQuitAppPanel() const { return canvas->kind == Canvas::Kind::world; }

void HotUpdateController::HotUpdateCanvasPortrait(bool isPortrait) {
    canvas->reference = isPortrait ? Vec2(1100, 1624) : Vec2(2048, 1536);
    canvas->match = isPortrait ? 0 : 1;
}

// ---- Services

void HotUpdateController::ButTouchTeacher() { openInBrowser(GameStatic::AddWeCom); }

void HotUpdateController::InitAd() {
    try {
        startAnalytics(appKey);
        GameStatic::IsInitAd = true;
    } catch (const std::exception& error) {
        logError("广告初始化失败:{0}", error.what());
    }
}

Task<> HotUpdateController::UploadEvent(int index) {
    if (!GameStatic::IsInitAd) {
        InitAd();
        co_await seconds(analyticsStart);
    }
    AnalyticsValues values{{"phone", GameStatic::User_phone}};
    try {
        if (index == 1) reportRegistration("手机号注册", values);
        if (index == 2) reportLogin("账号密码登录", "已登录", values);
    } catch (const std::exception& error) {
        logError("广告上传事件失败:{0}", error.what());
    }
}

// Which marked buttons children touch. A button on one, that fetches its picture again, is none.
void HotUpdateController::frame() {
    if (input.real().fingers.empty() || input.real().fingers[0].phase != Finger::began) return;
    if (!GameStatic::IsMyUserStatement || !GameStatic::IsLogin) return;
    auto touched = uiUnder(input.real().fingers[0].position);
    if (touched.empty()) return;
    if (auto button = touched[0]->get<ButtonOnClick>()) button->AddLogData();
}
