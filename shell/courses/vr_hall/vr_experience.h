#pragma once
// The VR hall: the child says which eyes train, chooses five courses for the day and starts them.
#include "core/media/url_loaders.h"
#include "core/session/vr_experience_config.h"
#include "core/state/singletons.h"
#include "core/web/callback.h"
#include "engine/ui/dropdown.h"

namespace courses::vr_hall {

class VRExperienceSelectView;

// Holds the server's last list. The choice is made in it, and reaches the server when play starts.
class VRExperienceMgr : public Singleton<VRExperienceMgr> {
public:
    VRExperienceConfig::VRCourseResult vrcourseResult;

    void InitVRCourseList(const std::string& answer);    // one without groups changes nothing
    void mark(const std::string& courseId, int status);  // in every group that has the course
};

class VRExperienceView : public Component {
public:
    Ref<Dropdown> ModuleDropdown;
    Ref<Button> BtnConfig;
    Ref<Object> VRCourseContent, CourseItem, NoCourses;
    Ref<VRExperienceSelectView> VRExperienceSelect;
    Ref<LoadGifUrl> StartBgGif;

    void InitVrConfig();
    void InitVrBgAnim();
    void openEyePanel(Ref<Object> panel);
    void BtnConfigClick(Ref<Object> panel);
    void PlayVRGuidance(Ref<Object> video);

    void InitVRCourseListView();
    void OnDropdownValueChanged();
    void showGroup();  // the one that is chosen in the dropdown

    FIELDS(ModuleDropdown, BtnConfig, VRCourseContent, CourseItem, NoCourses, VRExperienceSelect, StartBgGif,
           openEyePanel, BtnConfigClick, PlayVRGuidance, OnDropdownValueChanged, showGroup)

private:
    void RefreshCourseList(const std::vector<VRExperienceConfig::VRCourseList>& list);
};

class VRExperienceCtr : public ComponentSingleton<VRExperienceCtr> {
public:
    void BtnEnter(Ref<Object> panel);
    void PostVRCourseList();
    void PostVROperator(const VRExperienceConfig::VROperator& plugin, Callback<> callback = {});
    void ButBackHomePage();
    void OpenUrl();
    void OpenObject(Ref<Object> panel);
    void CloseObject(Ref<Object> panel);

    void started() override;
    void destroyed() override;
    FIELDS(BtnEnter, ButBackHomePage, OpenUrl, OpenObject, CloseObject)

private:
    Ref<VRExperienceView> _view;
};

}  // namespace courses::vr_hall
