#include "host/overlays/hu_system_set.h"

#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/device/device.h"
#include "engine/device/window.h"
#include "engine/media/sound.h"
#include "engine/ui/parts/takes_input.h"
#include "host/hot_update_controller.h"
#include "host/overlays/set_active_request.h"
#include "host/requests/hot_port_controller.h"
#include "host/start/hot_update_manager.h"
#include "host/start/init_scene.h"

void HUSystemSet::created() {
    ComponentSingleton::created();
    Services::panels = *this;
}

Ref<Object> HUSystemSet::open(const std::string& name) {
    Ref<Object> panel = object().find(name);
    if (!panel && (panel = OtherTool::Instantiate(PathStatic::LocalPath::System + name, object())))
        panel->name = name;
    return panel;
}

// The back key closes it before the page behind it.
Ref<Object> HUSystemSet::openOverPages(const std::string& name) {
    Ref<Object> panel = open(name);
    if (SetActiveRequest::Instance) SetActiveRequest::Instance->OpenObject(panel);
    return panel;
}

void HUSystemSet::SetStartupPanel() { destroyAfter(open("Startup"), InitScene::startupTime); }
void HUSystemSet::OpenQuitSoftware() { open("QuitSoftware"); }

void HUSystemSet::OpenWindowsSet() {
    Ref<Object> panel = openOverPages("WindowsSet");
    if (!panel) return;
    panel->find("Settings/ButtonWindow")->setOn(isFullScreen());
    panel->find("Settings/ButtonFullScreen")->setOn(!isFullScreen());
}

void HUSystemSet::OpenLoginExpired() { open("LoginExpired"); }
void HUSystemSet::OpenNotReachable() { openOverPages("NotReachable"); }
void HUSystemSet::OpenDataHttpFail() { openOverPages("DataHttpFail"); }

void HUSystemSet::OpenSystemMaintenance() {
    if (!HotPortController::Instance) return;
    HotPortController::Instance->PostSystemMaintenance(
        {*this, [this] {
             if (!HotUpdateManager::GetInstance().IsSystemMaintenance) return;
             holdTime(true);
             setTimeScale(0);
             setAppVolume(0);
             open("SystemMaintain");
         }});
}

void HUSystem::frame() {
    if (reload) reload->setOn(!GameStatic::IsGameVRPause);
}

void HUSystem::ButQuitSoftware() { UtilityTool::SystemUtility::QuitSoftware(); }

void HUSystem::DestroyObj() {
    destroy(object());
    ignoreSecondTap();  // it would press what lies behind
}

void HUSystem::ButLoginExpired() {
    DestroyObj();
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
}

void HUSystem::ButtonTeacher() { openInBrowser(GameStatic::AddWeCom); }

void HUSystem::ButtonWindow() {
    DestroyObj();
    UtilityTool::SystemUtility::Window();
}

void HUSystem::ButtonFullScreen() {
    DestroyObj();
    UtilityTool::SystemUtility::FullScreen();
}

void HUSystem::ButtonRestUpdate() {
    DestroyObj();
    if (PackageRequest::Instance) PackageRequest::Instance->RestUpdatePackage();
}

void HUSystem::ButRefreshScenee() {
    DestroyObj();
    UtilityTool::ScenesUtility::LoadLocalScene();
}

void HUSystem::leaveUpdate() {
    DestroyObj();
    if (findOne<InitScene>()) return ButQuitSoftware();  // nothing was ever open
    if (HotUpdateController::Instance && HotUpdateController::Instance->courseIsOverHere())
        return LoginRegistMgr::openHome();
    if (Services::loading) Services::loading->LoadSceneSet(false);
}
