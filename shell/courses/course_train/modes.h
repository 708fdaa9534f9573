#pragma once
// The two modes that show the train. They differ in how they begin.
#include "core/state/singletons.h"
#include "shell/courses/course_train/course_train.h"

namespace courses::course_train {

// A plan that a teacher has made.
class CustomModeController : public ComponentSingleton<CustomModeController> {
public:
    Ref<CMCustomizedCourse> CustomizedCourse;

    void InitCoursePanel() { CustomizedCourse->askForCourses(); }
    void started() override;
    FIELDS(CustomizedCourse)
};

// The themes, as the screen's content in place of the train.
class ThemeChoose : public Component {
public:
    Ref<Object> Content, CoverItem;

    void InitThemeChoosePanel();
    FIELDS(Content, CoverItem)
};

class ThemeModelView : public Component {
public:
    Ref<course_train::ThemeChoose> ThemeChoose;
    Ref<CMCustomizedCourse> ThemeCustomized;
    Ref<Object> ThemTitle;   // leads to the themes again
    Ref<Object> Home, Back;  // from the themes back to the train
    Ref<Text> Title;

    void InitThemeModelPanel();
    void OpenThemeChoose();
    void OpenThemeCustomized();
    FIELDS(ThemeChoose, ThemeCustomized, ThemTitle, Home, Back, Title, OpenThemeChoose, OpenThemeCustomized)
};

// Courses whose games wear the child's theme, which may have to be chosen first.
class ThemeModelController : public ComponentSingleton<ThemeModelController> {
public:
    Ref<ThemeModelView> themeModel;

    void PostTopicGameList();
    void PostTopicGame(const std::string& id);
    void PostCourse();

    void started() override;
    FIELDS(themeModel)
};

}  // namespace courses::course_train
