#pragma once
// The courses of one kind of training, by difficulty and page.
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "shell/courses/course_card.h"
#include "shell/courses/pages.h"

namespace courses::catalogue {

class FullOpenClass;

class FullClassItem : public CourseCard {
public:
    Ref<Object> GameLock;

    void InitItem(const ModuleConfig::Course& course);
    void ButtonStatusOnClick();
    void ClearTexture();
    FIELDS_OF(CourseCard, GameLock, ButtonStatusOnClick)
};

// The tabs of the difficulties; 0 has them all.
class FullClassTop : public Component {
public:
    ModuleConfig::Module module;
    int diffent = -1;  // was asked for last, in whichever module
    Ref<FullOpenClass> OpenClass;
    Ref<Object> ImageTitle;
    Ref<Text> TextModule;
    std::vector<Ref<Text>> DifficultyCount;
    std::vector<Ref<Toggle>> TogglesDifficulty;

    void OpenPanel(const ModuleConfig::Module& opened);
    void TogglesSelectDifficulty(int difficulty);
    void OnCourse(int difficulty);

    void created() override;
    FIELDS(OpenClass, ImageTitle, TextModule, DifficultyCount, TogglesDifficulty)

private:
    void mark(int difficulty);
    int listed = 0;  // the difficulty of the courses on show
};

class FullClassPage : public Component {
public:
    CoursePages pages;
    Ref<Text> TextPageData;
    Ref<FullOpenClass> OpenClass;
    Ref<Button> TopPageBut, NextPageBut;

    bool InitPanel(int page);  // whether there is more than one
    void ButtonTopPage();
    void ButtonNextPage();
    FIELDS(TextPageData, OpenClass, TopPageBut, NextPageBut, ButtonTopPage, ButtonNextPage)
};

class FullOpenClass : public Component {
public:
    bool isPage = false;
    Ref<FullClassPage> ClassPage;
    Ref<FullClassTop> ClassTop;
    Ref<Object> ClassItem, Content, ModulePanel, ClassPanel, NoDataObj;
    Ref<Grid> GridLayout;
    Ref<ScrollView> Scroll;

    void OpenPanel(const ModuleConfig::Module& module);
    void ClassList(int page);
    void ClosePanel();
    void ButtonSpecialTeam();

    void lateFrame() override;
    FIELDS(ClassPage, ClassTop, ClassItem, Content, ModulePanel, ClassPanel, NoDataObj, GridLayout, Scroll,
           ClosePanel, ButtonSpecialTeam)

private:
    void RestClassList(const std::vector<ModuleConfig::Course>& list);
};

}  // namespace courses::catalogue
