#pragma once
// The service page: where it leads, the reminder's code and the contact form.
#include "core/media/url_loaders.h"
#include "core/state/singletons.h"
#include "engine/ui/input_field.h"
#include "engine/ui/toggle.h"
#include "engine/world/timers.h"

namespace home::service {

class ZOVTrainreminder : public Component {
public:
    Ref<LoadTextureUrl> Code;

    void OpenHomeTrainreminder();
    void CloseHomeTrainreminder();
    FIELDS(Code, CloseHomeTrainreminder)
};

// Comes a while after every visit begins, until it is sent or put off for today.
class ZovFromSubmitInfo : public Component {
public:
    Ref<InputField> InputFieldPhone, InputFieldWeChat, InputFieldAge;

    void OpenPanel();
    void BtnCloseExchangePanel(Ref<Toggle> toggle);
    void ButConfirm();
    void ClosePanel();
    FIELDS(InputFieldPhone, InputFieldWeChat, InputFieldAge, BtnCloseExchangePanel, ButConfirm, ClosePanel)

private:
    Timer coming;
};

// An address that begins with "/" is one of the app server.
class SpecialTeamView : public Component {
public:
    Ref<ZOVTrainreminder> Trainreminder;
    Ref<ZovFromSubmitInfo> FromSubmitInfo;
    Ref<Object> Home, Back;  // Back: to the courses from which it was opened

    void InitPanel();
    void ButClassicCase();
    void BtuVisionTest();
    void ButtonBlackHome();
    void OpenURL(std::string url);
    void OpenOfficialWebsiteUrl();
    void BtnDataDashboardUrl(std::string url);
    void BtnAiWebUrl(std::string url);
    void BtnPinPaiWebUrl(std::string url);
    void BtnTrainreminder();
    void ContactTeacher(Ref<LoadTextureUrl> loader);
    void ButAddWeChat();
    FIELDS(Trainreminder, FromSubmitInfo, Home, Back, InitPanel, ButClassicCase, BtuVisionTest,
           ButtonBlackHome, OpenURL, OpenOfficialWebsiteUrl, BtnDataDashboardUrl, BtnAiWebUrl,
           BtnPinPaiWebUrl, BtnTrainreminder, ContactTeacher, ButAddWeChat)
};

class SpecialTeamCtr : public ComponentSingleton<SpecialTeamCtr> {
public:
    void OpenObject(Ref<Object> go);
    void CloseObject(Ref<Object> go);

    void started() override;
    void destroyed() override;
    FIELDS(OpenObject, CloseObject)
};

}  // namespace home::service
