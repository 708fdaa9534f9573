/*
 * Runs the scene of the training plan: it sends the requests, has the managers parse the answers
 * and switches between the way with its stops and the page with its courses. An answer is stored
 * before a view or panel is told to show it, because the views take their data from OverlayManager
 * and not from a parameter. created looks up both views, which the answers then use.
 */
#include "shell/courses/training_plan/overlay.h"

#include "core/media/media_caches.h"
#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/session/module_manager.h"
#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "core/web/http_from_config.h"
#include "host/hot_update_controller.h"
#include "host/requests/hot_port_controller.h"
#include "shell/ask_server.h"
#include "shell/courses/theme_choice.h"
#include "shell/courses/training_plan/course_view.h"
#include "shell/courses/training_plan/level_view.h"
#include "shell/new_day.h"
#include "shell/panels.h"
#include "shell/teacher.h"
#include "shell/try_again.h"

namespace courses::training_plan {

// ---- Answers

OverlayManager::OverlayManager() {
    if (HotPortController::Instance)
        HotPortController::Instance->GetAssetBundleConfig(AssetBundleText::Theme);
}
// This and the two below take the result out of the Answer around it and replace the former one
// whole, so nothing of an older answer stays behind.
void OverlayManager::InitSuperimposingFullPupup(const std::string& json) {
    superimposingFullPupupResult = fromJson<Answer<OverlayConfig::SuperimposingFullPupupResult>>(json).result;
}
void OverlayManager::InitTrainCoursePage(const std::string& json) {
    trainCoursePageResult = fromJson<Answer<OverlayConfig::TrainCoursePageResult>>(json).result;
}
void OverlayManager::InitValidCardRedemption(const std::string& json) {
    validCardRedemptionResult = fromJson<Answer<OverlayConfig::ValidCardRedemptionResult>>(json).result;
}

// ---- The scene

void OverlayContro::created() {
    ComponentSingleton::created();
    // The two views are found by their paths in the scene, so renaming an object there breaks
    // these lines.
    levelView = object().find("OverlayView/LevelSelect")->get<OverlayLevelView>();
    courseView = object().find("OverlayView/CourseSelect")->get<OverlayCourseView>();
}

void OverlayContro::started() {
    LoginRegistMgr::GetInstance();
    // Without a login no plan is asked for here, and the views stay as the scene has them.
    if (GameStatic::IsLogin) PostSuperimposingFullPupup();
    openAnewEachDay(*this);
}

void OverlayContro::destroyed() {
    // Called without a name, unlike in the course view, which clears the covers one by one as
    // their cards go.
    TextureDataManager::GetInstance().ClearTexture();
    forgetPanels();
}

// ---- Requests

void OverlayContro::PostSuperimposingFullPupup() {
    // Also leads back from a page of courses: the course view is switched off before the way is
    // built and shown.
    auto show = [this](const std::string& answer) {
        OverlayManager::GetInstance().InitSuperimposingFullPupup(answer);
        courseView->object().setOn(false);
        levelView->InitSuperimposingFullPupup();
    };
    // The whole scene depends on this answer, so this request is the one here that goes through
    // orTryAgain.
    orTryAgain(*this, askServer(*this, "叠加式训练方案和列表", HttpsConfig::SuperimposingFullPupup, show));
}

void OverlayContro::PostTrainCoursePage(const OverlayConfig::TrainModule& module) {
    // Takes a copy of module, because the answer comes later and the caller's reference needn't
    // last that long.
    auto show = [this, module](const std::string& answer) {
        OverlayManager::GetInstance().InitTrainCoursePage(answer);
        levelView->object().setOn(false);
        courseView->InitTrainCoursePage(module);
    };
    // The request is handed to catchUp and sent from its callback, not straight from here. The
    // capture by value copies the module behind the reference, so its id and page are still there
    // when the callback runs.
    HotPortController::catchUp(
        {*this, [=, this] {
             askServer(*this, "每页训练课程数据", HttpsConfig::TrainCoursePage,
                       OverlayConfig::TrainCoursePagePlugin{module.trainModelConfigId, module.page}, show);
         }});
}

void OverlayContro::PostTopicGame(const std::string& id) { chooseThemeAndReload(*this, id); }

void OverlayContro::PostCourseCollections(const std::string& belongModuleId,
                                          const std::string& gameResourceId, int type, Callback<> callback) {
    // The content of the answer isn't looked at; its arrival is what lets the callback turn the
    // mark on the card.
    askServer(*this, "课程收藏/喜欢操作", HttpsConfig::CourseCollections,
              OverlayConfig::CourseCollectionsPlugin{belongModuleId, gameResourceId, type},
              [callback](const std::string&) { callback(); });
}

void OverlayContro::PostGameDescription(const std::string& id) {
    askServer(*this, "游戏说明", HttpsConfig::GameDescription, ModuleConfig::GameDescriptionPlugin{id},
              [](const std::string& answer) {
                  // Stored before the panel opens, so that the text is there to be shown. Without
                  // a HotUpdateController it is stored all the same and no panel opens.
                  GameDescribeManager::GetInstance().InitGameDescri(answer);
                  if (HotUpdateController::Instance) HotUpdateController::Instance->OpenDescribePanel();
              });
}

void OverlayContro::PostCheckCurrentGameResource(const ModuleConfig::CheckCurrentGameResourcePlugin& plugin) {
    // Captures nothing, so it needs neither this object nor the card that was tapped. The result
    // of the check goes to ModuleManager first, then the preparation opens.
    auto prepare = [](const std::string& answer) {
        ModuleManager::GetInstance().InitCheckCurrentGameResource(answer);
        if (HotUpdateController::Instance) HotUpdateController::Instance->OpenTrainPreparationPanel();
    };
    // Here the copy is a must: ButtonStatusOnClick passes a temporary, which is gone once this
    // method returns.
    HotPortController::catchUp({*this, [=, this] {
                                    askServer(*this, "检测当前使用课程",
                                              HttpsConfig::CheckCurrentGameResource, plugin, prepare);
                                }});
}

// ---- Buttons

void OverlayContro::ButtonBlackHome() { LoginRegistMgr::openHome(); }

void OverlayContro::ButtonSpecialTeam() { openServicePage("Overlay"); }

void OverlayContro::ButtonLoadScen() { UtilityTool::ScenesUtility::LoadLocalScene(); }
void OverlayContro::ButtonOpenObject(Ref<Object> panel) { openPanel(panel); }
void OverlayContro::ButtonCloseObject(Ref<Object> panel) { closePanel(panel); }

}  // namespace courses::training_plan
