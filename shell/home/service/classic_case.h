#pragma once
// The gallery of cases, upright: one list for squint and one for amblyopia, each with its filters.
#include "core/media/url_loaders.h"
#include "core/state/singletons.h"
#include "core/web/https_config.h"
#include "engine/device/window.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "shell/courses/pages.h"

namespace home::service {

namespace ClassicCaseConfig {
enum CaseType { strabismus = 1, amblyopia = 2 };

// A filter of 0 lets everything through.
struct ClassicCasePlugin {
    int type = amblyopia;
    int age = 0, typesOfAmblyopia = 0, singleDoubleEyes = 0, trainTime = 0, severity = 0, progress = 0;
    std::string sign = HttpsConfig::ClassicCaseSign;
    RECORD(type, age, typesOfAmblyopia, singleDoubleEyes, trainTime, severity, progress, sign)
};
struct ClassicCase {
    std::string img, age, name;
    RECORD(img, age, name)
};
struct ClassicCaseData {
    std::vector<ClassicCase> data;
    RECORD(data)
};
}  // namespace ClassicCaseConfig

class ClassicCaseMgr : public Singleton<ClassicCaseMgr> {
public:
    std::vector<ClassicCaseConfig::ClassicCase> ClassicCases;
};

class ClassicCaseItem : public Component {
public:
    Ref<LoadTextureUrl> Picture;
    Ref<Text> TextName, TextAge;

    void InitItem(const ClassicCaseConfig::ClassicCase& one);
    void ButPictureDetail(Ref<LoadTextureUrl> loader);
    FIELDS(Picture, TextName, TextAge, ButPictureDetail)

private:
    ClassicCaseConfig::ClassicCase shown;
};

class ClassicCaseList : public Component {
public:
    int ClassCount = 70;  // cases on a page
    Ref<ScrollView> Scroll;
    Ref<Object> CaseItem, TopObj, MoreObj, NullObj;

    void InitPanel();
    void ButTopPage();
    void ButNextPage();

    void frame() override;
    FIELDS(ClassCount, Scroll, CaseItem, TopObj, MoreObj, NullObj, ButTopPage, ButNextPage)

private:
    void ClassList();

    std::vector<ClassicCaseConfig::ClassicCase> cases;
    courses::CoursePages pages;
};

// The filters. Each option is a toggle that is named like its number on the server.
class ClassicCaseScreen : public Component {
public:
    Ref<Object> TogglesType, TogglesAge, TogglesEye, TogglesTime, TogglesDegree, TogglesProgress;

    void SetActivePanel(int type);  // opens it, or closes it when it is open
    void BtnConfirm();
    void BtnReset();
    FIELDS(TogglesType, TogglesAge, TogglesEye, TogglesTime, TogglesDegree, TogglesProgress, SetActivePanel,
           BtnConfirm, BtnReset)

private:
    int type = ClassicCaseConfig::amblyopia;
};

class ClassicCaseView : public Component {
public:
    Ref<ClassicCaseList> AmblyopiaList, StrabismusList;
    Ref<ClassicCaseScreen> AmblyopiaScreen, StrabismusScreen;
    Ref<Toggle> AmblyopiaTab, StrabismusTab;
    Ref<Object> Blank;  // before the first answer

    void ButSetClassicCaseType(int type);
    void ButScreening();
    void InitPanel(int answered);
    FIELDS(AmblyopiaList, StrabismusList, AmblyopiaScreen, StrabismusScreen, AmblyopiaTab, StrabismusTab,
           Blank, ButSetClassicCaseType, ButScreening)

private:
    int type = ClassicCaseConfig::amblyopia;  // of the list that is shown
};

class ClassicCaseCtr : public ComponentSingleton<ClassicCaseCtr> {
public:
    Task<HttpFromConfig> PostClassicCase(const ClassicCaseConfig::ClassicCasePlugin& plugin);
    Routine ButBack();
    void OpenObject(Ref<Object> go);
    void CloseObject(Ref<Object> go);

    void started() override;
    void destroyed() override;
    FIELDS(ButBack, OpenObject, CloseObject)

private:
    void turnBack();

    Ref<ClassicCaseView> view;
    std::optional<Orientation> before;
    bool leaving = false;
};

}  // namespace home::service
