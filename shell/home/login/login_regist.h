#pragma once
// The login: by SMS code, which also registers a new phone, or by password.
#include "core/state/singletons.h"
#include "engine/ui/input_field.h"
#include "engine/ui/toggle.h"
#include "shell/home/agreement_panel.h"

namespace home::login {

class LoginRegistCtr : public ComponentSingleton<LoginRegistCtr> {
public:
    void StartCodeCountdown(const Ref<Button>& button,
                            const Ref<Text>& text);  // until the next code may be asked for
    void SetPasswordVisible(Ref<InputField> field);
    void ButBackHomePage();
    void OpenObject(Ref<Object> go);
    void CloseObject(Ref<Object> go);

    void destroyed() override;
    FIELDS(SetPasswordVisible, ButBackHomePage, OpenObject, CloseObject)
};

// 0: user agreement, 1: privacy, 2: members, 3: end of an account.
class LoginProtocolPolicy : public AgreementPanel {
public:
    FIELDS_OF(AgreementPanel)

private:
    Agreement agreement(int index) const override;
};

// Sets a password, the first or a new one, with an SMS code.
class LoginEditPassword : public Component {
public:
    Ref<Text> Title;
    Ref<InputField> InputFieldPhone, InputFieldCode, InputFieldPassword;
    Ref<Button> ButtonObtain;

    void OpenPanel(bool isForget);
    void ClosePanel();
    void GetCode();
    void Login();
    FIELDS(Title, InputFieldPhone, InputFieldCode, InputFieldPassword, ButtonObtain, OpenPanel, ClosePanel,
           GetCode, Login)
};

// The form. Which way the user logs in is told by the field that is shown.
class LoginRegistView : public Component {
public:
    Ref<Object> AgreePanel;
    Ref<LoginEditPassword> EditPassword;
    Ref<LoginProtocolPolicy> ProtocolPolicy;
    Ref<InputField> InputFieldPhone, InputFieldCode, InputFieldPassword;
    Ref<Toggle> ToggleProtocolPolicy;
    Ref<Button> ButtonObtain;

    void GetCode();
    void Login();
    void CodeLoginSuccess();
    void PasswordLoginSuccess();
    void SetPassword(bool isShow);  // true: it was forgotten
    void Agree();
    FIELDS(AgreePanel, EditPassword, ProtocolPolicy, InputFieldPhone, InputFieldCode, InputFieldPassword,
           ToggleProtocolPolicy, ButtonObtain, GetCode, Login, SetPassword, Agree)

private:
    bool agreed() const;  // if not, it asks
};

}  // namespace home::login
