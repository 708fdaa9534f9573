#include "shell/home/login/login_regist.h"

#include "core/session/login_regist_mgr.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "host/hot_update_controller.h"
#include "shell/ask_server.h"
#include "shell/home/login/login_config.h"
#include "shell/home/statement.h"
#include "shell/panels.h"

namespace home::login {

namespace {
constexpr const char* passwordSmsTemplateId = "LHN_77829407";
constexpr std::pair<const char*, const char*> agreements[] = {
    {"用户协议", "agreement"}, {"隐私政策", "privacy"}, {"会员协议", "member"}, {"注销说明", "logout"}};

// Says what is missing.
bool filled(const Ref<InputField>& field, const char* complaint) {
    if (!field->text.empty()) return true;
    OtherTool::WarningTip(complaint);
    return false;
}

void askForCode(Component& owner, const LoginRegistConfig::CodePlugin& plugin, const Ref<Button>& button) {
    askServer(owner, "获取验证码", HttpsConfig::SendCode, plugin, [button](const std::string&) {
        if (LoginRegistCtr::Instance && button)
            LoginRegistCtr::Instance->StartCodeCountdown(button, button->object().getBelow<Text>(true));
    });
}

void logIn(const std::string& answer, int event) {
    LoginRegistMgr::GetInstance().InitLoginRegist(answer);
    if (HotUpdateController::Instance) HotUpdateController::Instance->UploadEvent(event);
}
}  // namespace

// ---- The scene

void LoginRegistCtr::StartCodeCountdown(const Ref<Button>& button, const Ref<Text>& text) {
    UtilityTool::UIUtility::CodeCountdown(button, text);
}

void LoginRegistCtr::SetPasswordVisible(Ref<InputField> field) { field->readable = !field->readable; }
void LoginRegistCtr::ButBackHomePage() { LoginRegistMgr::openHome(); }
void LoginRegistCtr::OpenObject(Ref<Object> go) { openPanel(go); }
void LoginRegistCtr::CloseObject(Ref<Object> go) { closePanel(go); }
void LoginRegistCtr::destroyed() { forgetPanels(); }

// ---- The form

bool LoginRegistView::agreed() const {
    if (!ToggleProtocolPolicy->checked) openPanel(AgreePanel);
    return ToggleProtocolPolicy->checked;
}

void LoginRegistView::GetCode() {
    if (!filled(InputFieldPhone, GameConst::LoginPhone) || !agreed()) return;
    askForCode(*this,
               {.phone = InputFieldPhone->text,
                .type = LoginRegistConfig::smsLogin,
                .smsTemplateId = GameConst::LoginSmsTemplateId},
               ButtonObtain);
}

void LoginRegistView::Login() {
    if (!agreed() || !filled(InputFieldPhone, GameConst::LoginPhone)) return;
    if (InputFieldPassword->active()) PasswordLoginSuccess();
    else CodeLoginSuccess();
}

// Whether the phone was new or not, the server doesn't tell: every login by code counts as a registration.
void LoginRegistView::CodeLoginSuccess() {
    if (!filled(InputFieldCode, GameConst::LoginCode)) return;
    askServer(*this, "验证码注册登录", HttpsConfig::CaptchaLogin,
              LoginRegistConfig::PhonePlugin{.phone = InputFieldPhone->text, .code = InputFieldCode->text},
              [](const std::string& answer) { logIn(answer, 1); });
}

void LoginRegistView::PasswordLoginSuccess() {
    if (!filled(InputFieldPassword, GameConst::LoginPasswordNull)) return;
    askServer(*this, "账号密码登录", HttpsConfig::AccountPasswordLogin,
              LoginRegistConfig::AccountPasswordLogin{.phone = InputFieldPhone->text,
                                                      .password = InputFieldPassword->text},
              [](const std::string& answer) { logIn(answer, 2); });
}

void LoginRegistView::SetPassword(bool isShow) {
    if (agreed()) EditPassword->OpenPanel(isShow);
}

void LoginRegistView::Agree() {
    acceptStatement();
    ToggleProtocolPolicy->set(true);
    closePanel(AgreePanel);
}

// ---- The password

void LoginEditPassword::OpenPanel(bool isForget) {
    openPanel(object());
    Title->text = isForget ? "忘记密码" : "设置密码";
}

void LoginEditPassword::ClosePanel() { closePanel(object()); }

void LoginEditPassword::GetCode() {
    if (!filled(InputFieldPhone, GameConst::LoginPhone)) return;
    askForCode(*this,
               {.phone = InputFieldPhone->text,
                .type = LoginRegistConfig::smsPassword,
                .smsTemplateId = passwordSmsTemplateId},
               ButtonObtain);
}

void LoginEditPassword::Login() {
    if (!filled(InputFieldPhone, GameConst::LoginPhone) ||
        !filled(InputFieldPassword, GameConst::LoginPasswordNull) ||
        !filled(InputFieldCode, GameConst::LoginCode))
        return;
    askServer(*this, "设置密码", HttpsConfig::ModifyPassword,
              LoginRegistConfig::ChangePassword{.phone = InputFieldPhone->text,
                                                .code = InputFieldCode->text,
                                                .password = InputFieldPassword->text},
              [this](const std::string&) {
                  OtherTool::WarningTip("设置密码成功，请重新登录!");
                  ClosePanel();
              });
}

// ---- The agreements

Agreement LoginProtocolPolicy::agreement(int index) const {
    auto [title, file] = agreements[index > 0 && index < int(std::size(agreements)) ? index : 0];
    return {title, "隐私协议", HttpsConfig::ResourceUrl + "/TextAsset/AgreementPolicy/" + file + ".txt"};
}

}  // namespace home::login
