#include "shell/home/service/special_team.h"

#include "core/packages/package_request.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "engine/base/clock.h"
#include "engine/device/device.h"
#include "shell/home/service/special_team_port.h"
#include "shell/panels.h"
#include "shell/teacher.h"

namespace home::service {

namespace {
constexpr float formDelay = 8;
constexpr const char* formSent = "ZovFromSubmitInfo";
constexpr int64_t day = 24 * 3600 * 1000;

std::string putOffKey(int64_t moment = utcNow()) {
    return "zov" + dateText("yyyyMMdd", localCalendar(moment));
}

std::string whole(const std::string& url) {
    return url.starts_with('/') ? HttpsConfig::FormalUrl + url : url;
}

std::string coursesBehindWebPage;

void openWebPage(const std::string& url, bool portrait) {
    coursesBehindWebPage =
        std::exchange(GameStatic::PackageName, "");  // it leads back to this page, not past it
    GameStatic::WebPageUrl = whole(url);
    GameStatic::IsPortrait = portrait;
    PackageRequest::openScene("WebPage");
}
}  // namespace

// ---- The scene

void SpecialTeamCtr::started() { object().find("SpecialTeam")->get<SpecialTeamView>()->InitPanel(); }
void SpecialTeamCtr::OpenObject(Ref<Object> go) { openPanel(go); }
void SpecialTeamCtr::CloseObject(Ref<Object> go) { closePanel(go); }
void SpecialTeamCtr::destroyed() { OtherTool::RemoveTweens(); }

void SpecialTeamView::InitPanel() {
    const std::string courses = std::exchange(coursesBehindWebPage, "");
    if (GameStatic::PackageName.empty()) GameStatic::PackageName = courses;
    const bool fromCourses = !GameStatic::PackageName.empty();
    Home->setOn(!fromCourses);
    Back->setOn(fromCourses);
    FromSubmitInfo->OpenPanel();
}

// ---- Where it leads

void SpecialTeamView::ButClassicCase() { PackageRequest::openScene("ClassicCase"); }
void SpecialTeamView::BtuVisionTest() { PackageRequest::openScene("VisionTest"); }

void SpecialTeamView::ButtonBlackHome() {
    if (GameStatic::PackageName.empty()) LoginRegistMgr::openHome();
    else PackageRequest::openScene(std::exchange(GameStatic::PackageName, ""));
}

void SpecialTeamView::OpenURL(std::string url) { openInBrowser(whole(url)); }
void SpecialTeamView::OpenOfficialWebsiteUrl() { openInBrowser(HttpsConfig::OfficialWebsiteUrl); }
void SpecialTeamView::BtnDataDashboardUrl(std::string url) { openWebPage(url, false); }
void SpecialTeamView::BtnAiWebUrl(std::string url) { openWebPage(url, true); }
void SpecialTeamView::BtnPinPaiWebUrl(std::string url) { openWebPage(url, false); }
void SpecialTeamView::ButAddWeChat() { openInBrowser(GameStatic::AddWeCom); }

void SpecialTeamView::ContactTeacher(Ref<LoadTextureUrl> loader) { showTeachersCode(*loader); }

// ---- The reminder

void SpecialTeamView::BtnTrainreminder() {
    if (GameStatic::HomeModeType == TrainingModeType::TouristModel)
        return OtherTool::WarningTip("需要登录账号才能查看消息提醒呦！");
    SpecialTeamPort::Instance->PostGetGzhQrcodeUrl(
        {*this, [this] { Trainreminder->OpenHomeTrainreminder(); }});
}

void ZOVTrainreminder::OpenHomeTrainreminder() {
    openPanel(object());
    Code->replaceImage("训练提醒", SpecialTeamManager::GetInstance().GetGzhQrcodeUrl.result);
}

void ZOVTrainreminder::CloseHomeTrainreminder() { closePanel(object()); }

// ---- The form

void ZovFromSubmitInfo::OpenPanel() {
    if (LocalPrefs::HasKey(formSent) || !GameStatic::IsLogin) return;
    LocalPrefs::DeleteKey(putOffKey(utcNow() - day));
    if (LocalPrefs::GetInt(putOffKey()) != 0) return;
    coming.cancel();
    coming = SpecialTeamCtr::Instance->after(formDelay, [form = Ref<Object>(object())] { openPanel(form); });
}

void ZovFromSubmitInfo::BtnCloseExchangePanel(Ref<Toggle> toggle) {
    LocalPrefs::SetInt(putOffKey(), toggle->checked ? 1 : 0);
}

void ZovFromSubmitInfo::ButConfirm() {
    if (InputFieldPhone->text.empty()) return OtherTool::WarningTip("检测您没有输入手机号码！");
    SpecialTeamConfig::FromSubmitInfoPlugin plugin;
    plugin.phone = InputFieldPhone->text;
    plugin.wx = InputFieldWeChat->text;
    plugin.age = InputFieldAge->text;
    auto sent = [this](HttpFromConfig&) {
        LocalPrefs::SetInt(formSent, 1);
        ClosePanel();
    };
    PooledHttpWeb::PostJson({.Name = "表单提交",
                             .Url = HttpsConfig::ComFormalUrl + HttpsConfig::FromSubmitInfo,
                             .ToJson = toJson(plugin),
                             .Success = {*this, sent}});
}

void ZovFromSubmitInfo::ClosePanel() { closePanel(object()); }

}  // namespace home::service
