#include "shell/home/home/home_but_manager.h"

#include "core/packages/package_request.h"
#include "core/state/game_const.h"
#include "core/state/game_static.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "engine/device/device.h"
#include "shell/home/home/home_page_manager.h"
#include "shell/home/home/last_time.h"
#include "shell/home/statement.h"
#include "shell/panels.h"
#include "shell/teacher.h"

namespace home::home {

namespace {
std::string flatOr3D(const std::string& scene) { return scene + (GameStatic::IsLiTi3D ? "3D" : ""); }

void openForUser(const std::string& scene) {
    if (OtherTool::IsBackLoginRegist()) PackageRequest::openScene(scene);
}
}  // namespace

void HomeButManager::BtnSpecialTeam() { PackageRequest::openScene("SpecialTeam"); }
void HomeButManager::BtnLoginRegist() { PackageRequest::openScene("LoginRegist"); }
void HomeButManager::BtnTaskSystem() { openForUser("TaskSystem"); }
void HomeButManager::BtnPetPark() { openForUser(flatOr3D("PetPark")); }
void HomeButManager::BtnMallShop() { openForUser("MallShop"); }
void HomeButManager::ButMineSet() { openForUser("MineSet"); }
void HomeButManager::BtnEnlightenment() { openForUser("Enlightenment"); }
void HomeButManager::ButVRExperience() { openForUser("Experience"); }
void HomeButManager::ButClassHome() { openForUser("PreschoolClass"); }

void HomeButManager::ButTrain(Ref<Toggle> toggle) {
    if (!OtherTool::IsBackLoginRegist()) return;
    if (toggle->checked) OtherTool::WarningTip("训练已上锁哟！\n一直陪着你！");
    else
        PackageRequest::openScene(std::string(enumNames<TrainingModeType>[size_t(GameStatic::HomeModeType)]));
}

void HomeButManager::BtuParent() {
    if (!OtherTool::IsBackLoginRegist()) return;
    auto home = HomePageManager::GetInstance().HomePageResult;
    GameStatic::PackageName = flatOr3D(GameConst::MainPackageName);
    GameStatic::WebPageUrl = HttpsConfig::TokenGetUidUrl + (home ? home->uid : "");
    GameStatic::IsPortrait = true;
    PackageRequest::openScene("WebPage");
}

void HomeButManager::ButAddWeChat() { openInBrowser(GameStatic::AddWeCom); }
void HomeButManager::ButRestScene() { UtilityTool::ScenesUtility::LoadLocalScene(); }

void HomeButManager::ButStatement(Ref<Object> go) {
    acceptStatement();
    go->setOn(false);
}

void HomeButManager::ButCheckUpdates() { openNewVersion(); }

void HomeButManager::ButLaterUpdates(Ref<Object> go) {
    rememberNow("HomeVersionUpdate");
    closePanel(go);
}

}  // namespace home::home
