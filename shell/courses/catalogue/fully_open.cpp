#include "shell/courses/catalogue/fully_open.h"

#include "core/media/media_caches.h"
#include "core/session/login_regist_mgr.h"
#include "core/session/module_manager.h"
#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "host/requests/hot_port_controller.h"
#include "shell/ask_server.h"
#include "shell/courses/catalogue/module_view.h"
#include "shell/new_day.h"
#include "shell/panels.h"

namespace courses::catalogue {

void FullOpenThemeChoose::PostTopicGameList() {
    askForThemes(*this, [this] { show(ThemeModelManager::GetInstance().topicGameLisResult.topicGameList); });
}

void FullOpenModule::InitPanel() {
    const auto& answer = ModuleManager::GetInstance().ModuleResult;
    BtnThemeObj->setOn(answer.isSwitch);
    if (answer.isWindows) ThemeChoose->FirstOpenPanel();
    TrainType->InitPanel();
}

void FullOpenModule::ButtonRefresh() { UtilityTool::ScenesUtility::LoadLocalScene(); }

void FullOpenModule::ButtonBlack() {
    TextureDataManager::GetInstance().ClearTexture();
    LoginRegistMgr::openHome();
}

void FullyOpenCtr::started() {
    LoginRegistMgr::GetInstance();
    if (GameStatic::IsLogin) PostModule();
    openAnewEachDay(*this, object().find("Safe/ClassPanel"));
}

void FullyOpenCtr::destroyed() { forgetPanels(); }

void FullyOpenCtr::PostModule() {
    auto show = [this](const std::string& answer) {
        ModuleManager::GetInstance().InitModule(answer);
        fullOpenModule->InitPanel();
    };
    askServer(*this, "用户模式", HttpsConfig::Module, show);
}

void FullyOpenCtr::PostCourse(const ModuleConfig::ClassPlugin& plugin, Callback<> callback) {
    auto show = [callback](const std::string& answer) {
        ModuleManager::GetInstance().InitCourse(answer);
        callback();
    };
    HotPortController::catchUp(
        {*this, [=, this] { askServer(*this, "获取课程", HttpsConfig::Course, plugin, show); }});
}

void FullyOpenCtr::OpenObject(Ref<Object> panel) { openPanel(panel); }
void FullyOpenCtr::CloseObject(Ref<Object> panel) { closePanel(panel); }

}  // namespace courses::catalogue
