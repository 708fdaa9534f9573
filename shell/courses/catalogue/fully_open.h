#pragma once
// The catalogue of all courses: the child chooses a kind of training, then a difficulty and a course.
#include "core/session/module_config.h"
#include "shell/courses/theme_choice.h"

namespace courses::catalogue {

class FullTrainType;

class FullOpenThemeChoose : public ThemePanel {
public:
    void PostTopicGameList();
    FIELDS_OF(ThemePanel)

private:
    void fetch() override { PostTopicGameList(); }
    void choose(const std::string& id) override { chooseThemeAndReload(*this, id); }
};

// The first of the two pages.
class FullOpenModule : public Component {
public:
    Ref<Object> BtnThemeObj;
    Ref<FullOpenThemeChoose> ThemeChoose;
    Ref<FullTrainType> TrainType;

    void InitPanel();
    void ButtonRefresh();
    void ButtonBlack();
    FIELDS(BtnThemeObj, ThemeChoose, TrainType, ButtonRefresh, ButtonBlack)
};

class FullyOpenCtr : public ComponentSingleton<FullyOpenCtr> {
public:
    Ref<FullOpenModule> fullOpenModule;

    void PostModule();
    void PostCourse(const ModuleConfig::ClassPlugin& plugin, Callback<> callback);
    void OpenObject(Ref<Object> panel);
    void CloseObject(Ref<Object> panel);

    void started() override;
    void destroyed() override;
    FIELDS(fullOpenModule, OpenObject, CloseObject)
};

}  // namespace courses::catalogue
