#pragma once
// The personal settings: their requests, and the page around the panels.
#include "core/state/singletons.h"
#include "core/web/callback.h"
#include "engine/ui/input_field.h"
#include "shell/home/agreement_panel.h"
#include "shell/home/settings/mine_set_config.h"

namespace home::settings {

class MineSetManager : public Singleton<MineSetManager> {
public:
    MineSetConfig::UpdateUserInfoNewResult UpdateUserInfoNewResult;  // as the server told them last
    void InitUpdateUserInfoNew(const std::string& textContent);
};

// `value` runs when the server has accepted the request.
class MineSetCtr : public ComponentSingleton<MineSetCtr> {
public:
    void PostAddLeaveMessage(const std::string& text, Callback<> value);
    void PostSendCode(const MineSetConfig::CodePlugin& plugin, const Ref<Object>& sendCodeTra);
    void PostUserWriteOff(const MineSetConfig::WriteOffPlugin& plugin, Callback<> value);
    void PostUpdateUserInfoNew(const MineSetConfig::UpdateUserInfoNewPlugin& plugin, Callback<> value);
    void CodeCountdown(const Ref<Button>& button, const Ref<Text>& text);
    void OpenObject(Ref<Object> go);
    void CloseObject(Ref<Object> go);

    void started() override;
    void destroyed() override;
    FIELDS(OpenObject, CloseObject)
};

Task<> sayGoodbye();  // and ends the session a moment later

class MineSetView : public Component {
public:
    Ref<Text> TextVersion;
    Ref<InputField> InputFieldMessage;

    void InitMineSetView();
    void ButBackHome();
    void ButReportMessage(Ref<Object> go);
    void ButLogOut() { sayGoodbye(); }
    void ButCheckUpdates();
    void ButWindow();  // or full screen
    FIELDS(TextVersion, InputFieldMessage, ButBackHome, ButReportMessage, ButLogOut, ButCheckUpdates,
           ButWindow)
};

// 0: service, 1: privacy, 2: user agreement, 3: end of an account.
class PolicyAgreement : public AgreementPanel {
public:
    FIELDS_OF(AgreementPanel)

private:
    Agreement agreement(int index) const override;
};

}  // namespace home::settings
