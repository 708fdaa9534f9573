#include "shell/home/settings/mine_set.h"

#include "core/media/media_caches.h"
#include "core/session/login_regist_mgr.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "core/web/web_parts.h"
#include "host/overlays/hu_system_set.h"
#include "shell/ask_server.h"
#include "shell/panels.h"
#include "shell/teacher.h"

namespace home::settings {

namespace {
constexpr float goodbyeTime = 1;
constexpr std::pair<const char*, const char*> agreements[] = {
    {"服务协议", "member"}, {"隐私政策", "privacy"}, {"用户协议", "agreement"}, {"注销协议", "logout"}};
constexpr int usualAgreement = 2;
}  // namespace

void MineSetManager::InitUpdateUserInfoNew(const std::string& textContent) {
    UpdateUserInfoNewResult = fromJson<Answer<MineSetConfig::UpdateUserInfoNewResult>>(textContent).result;
}

// ---- The scene

void MineSetCtr::started() { object().find("MineSet")->get<MineSetView>()->InitMineSetView(); }

void MineSetCtr::PostAddLeaveMessage(const std::string& text, Callback<> value) {
    askServer(*this, "举报留言", HttpsConfig::AddLeaveMessage, MineSetConfig::LeaveMessagePlugin{text},
              [value](const std::string&) { value(); });
}

void MineSetCtr::PostSendCode(const MineSetConfig::CodePlugin& plugin, const Ref<Object>& sendCodeTra) {
    askServer(*this, "获取验证码", HttpsConfig::SendCode, plugin, [this, sendCodeTra](const std::string&) {
        CodeCountdown(sendCodeTra->get<Button>(), sendCodeTra->getBelow<Text>(true));
    });
}

void MineSetCtr::PostUserWriteOff(const MineSetConfig::WriteOffPlugin& plugin, Callback<> value) {
    askServer(*this, "用户注销", HttpsConfig::UserWriteOff, plugin, [value](const std::string&) { value(); });
}

void MineSetCtr::PostUpdateUserInfoNew(const MineSetConfig::UpdateUserInfoNewPlugin& plugin,
                                       Callback<> value) {
    askServer(*this, "软件设置", HttpsConfig::UpdateUserInfoNew, plugin, [value](const std::string& answer) {
        MineSetManager::GetInstance().InitUpdateUserInfoNew(answer);
        value();
    });
}

void MineSetCtr::CodeCountdown(const Ref<Button>& button, const Ref<Text>& text) {
    UtilityTool::UIUtility::CodeCountdown(button, text);
}

void MineSetCtr::OpenObject(Ref<Object> go) { openPanel(go); }
void MineSetCtr::CloseObject(Ref<Object> go) { closePanel(go); }

void MineSetCtr::destroyed() {
    forgetPanels();
    TextureDataManager::GetInstance().ClearTexture();
}

Task<> sayGoodbye() {
    UserWaits waiting;  // nothing more is begun in the user's name
    OtherTool::WarningTip("感谢您的使用，期待下次相遇!");
    co_await realSeconds(goodbyeTime);
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
}

// ---- The page

void MineSetView::InitMineSetView() {
    TextVersion->text = "当前版本：V" + UtilityTool::PlatformUtility::GetFullVersion();
}

void MineSetView::ButBackHome() { LoginRegistMgr::openHome(); }
void MineSetView::ButCheckUpdates() { openNewVersion(); }

void MineSetView::ButWindow() {
    if (HUSystemSet::Instance) HUSystemSet::Instance->OpenWindowsSet();
}

void MineSetView::ButReportMessage(Ref<Object> go) {
    if (InputFieldMessage->text.empty()) return OtherTool::WarningTip("检测举报留言输入框为空！");
    auto thank = [go] {
        OtherTool::WarningTip("感谢您的宝贵反馈！\n我们将尽快采取措施进行改进");
        closePanel(go);
    };
    MineSetCtr::Instance->PostAddLeaveMessage(InputFieldMessage->text, {*this, thank});
}

Agreement PolicyAgreement::agreement(int index) const {
    auto [title, file] =
        agreements[index >= 0 && index < int(std::size(agreements)) ? index : usualAgreement];
    return {title, title, HttpsConfig::ResourceUrl + HttpsConfig::AgreementPolicy + file + ".txt"};
}

}  // namespace home::settings
