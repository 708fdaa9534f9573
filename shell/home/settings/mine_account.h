#pragma once
// What parents clear away: the account, and what was downloaded.
#include "engine/ui/toggle.h"
#include "shell/home/settings/mine_set.h"

namespace home::settings {

// The agreement, a code by SMS, and a notice. The user is logged in until that is acknowledged.
class MineCancelAccount : public Component {
public:
    Ref<Toggle> ToggleAgreement;
    Ref<Text> TextPhone;
    Ref<InputField> InputFieldCode;
    Ref<Object> SendCodeTra, VerifyObj, ReviewObj;

    void ButtonLogout();
    void OpenSMSVerifyPanel();
    void ButtonTextSendCode();
    void ButtonConfirm();
    void ButtonKnown() { sayGoodbye(); }
    FIELDS(ToggleAgreement, TextPhone, InputFieldCode, SendCodeTra, VerifyObj, ReviewObj, ButtonLogout,
           ButtonTextSendCode, ButtonConfirm, ButtonKnown)
};

// Each size stands in a row with the button that clears it.
class MineClearCache : public Component {
public:
    Ref<Text> TextTotalSize, TextPackage, TextAssetBundle, TextVideo, TextAudio, TextImage, TextText;

    void OpenPanel();
    void ClosePanel();
    void InitPanel();
    void ButPackageClass();  // ends the app, which runs on these files
    void ButAssetBundle();
    void ButVideo();
    void ButAudio();
    void ButImage();
    void ButnText();
    FIELDS(TextTotalSize, TextPackage, TextAssetBundle, TextVideo, TextAudio, TextImage, TextText, OpenPanel,
           ClosePanel, ButPackageClass, ButAssetBundle, ButVideo, ButAudio, ButImage, ButnText)

private:
    void clear(const std::string& folder);
};

}  // namespace home::settings
