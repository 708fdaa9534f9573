#pragma once
// The testers' menu: every scene of the app, to be opened without a course around it.
#include "core/packages/native_scene_config.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/scroll_view.h"

namespace courses::course_selection {

// Lives on in the opened game, where Escape leads back here.
class CourseSelection : public Component {
public:
    Ref<Object> CourseItem, Content;
    Ref<ScrollView> list;
    Ref<Text> TextTitle;
    Ref<Dropdown> DropdownDiffent, DropdownTheme;

    void ShowTypeTCourseList(int type);  // a NativeSceneConfig::Type; those for a headset stay out
    void ShowVRTypeTCourseList();
    void CreatCourseList(const std::vector<NativeSceneConfig::Config>& list);
    void SetDropdownDiffentValie();
    void SetDropdownThemeValie();
    void ButtonLoadScene(Ref<Object> control);  // named like the scene

    void created() override;
    void started() override;
    void frame() override;
    FIELDS(CourseItem, Content, list, TextTitle, DropdownDiffent, DropdownTheme, ShowTypeTCourseList,
           ShowVRTypeTCourseList, SetDropdownDiffentValie, SetDropdownThemeValie, ButtonLoadScene)

private:
    void show(const std::string& title, const std::function<bool(const NativeSceneConfig::Config&)>& wanted);

    std::vector<NativeSceneConfig::Config> configs;
};

class CourseSelectionItem : public Component {
public:
    NativeSceneConfig::Config config;
    Ref<Text> TextConent, key;

    void InitItem(const NativeSceneConfig::Config& config);
    void ButtonOnclick();
    FIELDS(TextConent, key, ButtonOnclick)
};

}  // namespace courses::course_selection
