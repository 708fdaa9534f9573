#include "shell/courses/course_train/modes.h"

#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "host/requests/module_port_controller.h"
#include "shell/courses/theme_choice.h"
#include "shell/new_day.h"

namespace courses::course_train {

void CustomModeController::started() {
    LoginRegistMgr::GetInstance();
    if (GameStatic::IsLogin) InitCoursePanel();
    openAnewEachDay(*this);
}

void ThemeChoose::InitThemeChoosePanel() {
    object().setOn(true);
    ThemeCoverItem::fill(
        *Content, CoverItem, ThemeModelManager::GetInstance().topicGameLisResult.topicGameList,
        {*this, [](const std::string& id) { ThemeModelController::Instance->PostTopicGame(id); }});
}

void ThemeModelView::InitThemeModelPanel() {
    const auto& themes = ThemeModelManager::GetInstance().topicGameLisResult;
    ThemTitle->setOn(themes.isSwitch);
    if (themes.isWindows) OpenThemeChoose();
    else ThemeModelController::Instance->PostCourse();
}

void ThemeModelView::OpenThemeChoose() {
    const Ref<Object> train = ThemeCustomized->object();
    if (train->on()) Back->setOn(true);
    Home->setOn(!Back->on());
    train->setOn(false);
    Title->text = "选择主题";
    ThemeChoose->InitThemeChoosePanel();
}

void ThemeModelView::OpenThemeCustomized() {
    ThemeChoose->object().setOn(false);
    Back->setOn(false);
    Home->setOn(true);
    Title->text = "主题课程";
    ThemeCustomized->OpenCustomizedCourse();
}

void ThemeModelController::started() {
    LoginRegistMgr::GetInstance();
    PostTopicGameList();
    openAnewEachDay(*this);
}

void ThemeModelController::PostTopicGameList() {
    askForThemes(*this, [this] { themeModel->InitThemeModelPanel(); });
}

void ThemeModelController::PostTopicGame(const std::string& id) {
    chooseTheme(*this, id, [this] { PostCourse(); });
}

void ThemeModelController::PostCourse() {
    if (ModulePortController::Instance)
        ModulePortController::Instance->PostCourse({},
                                                   {*this, [this] { themeModel->OpenThemeCustomized(); }});
}

}  // namespace courses::course_train
