/*
 * Fetches the list of themes, sends the child's choice to the server and shows the themes as cards
 * in a panel. The answer to the list request is parsed into ThemeModelManager before the follow-up
 * runs, so the follow-up can read the new list there. ThemePanel leaves asking and choosing to its
 * subclasses: their fetch is to end in show, which opens the panel and fills it, and a tap on a
 * card comes back to choose with the theme's id.
 */
#include "shell/courses/theme_choice.h"

#include "core/session/login_regist_mgr.h"
#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/ui/fill_list.h"
#include "host/requests/hot_port_controller.h"
#include "shell/ask_server.h"
#include "shell/panels.h"

namespace courses {

ThemeModelManager::ThemeModelManager() {
    if (HotPortController::Instance)
        HotPortController::Instance->GetAssetBundleConfig(AssetBundleText::Theme);
}

void ThemeModelManager::InitTopicGameList(const std::string& json) {
    topicGameLisResult = fromJson<Answer<ThemeModelConfig::TopicGameLisResult>>(json).result;
}

void askForThemes(Component& owner, std::function<void()> then) {
    askServer(owner, "主题封面列表", HttpsConfig::TopicGameList,
              [then = std::move(then)](const std::string& answer) {
                  ThemeModelManager::GetInstance().InitTopicGameList(answer);
                  then();
              });
}

void chooseTheme(Component& owner, const std::string& id, std::function<void()> then) {
    askServer(owner, "选择主题皮肤", HttpsConfig::TopicGame, ThemeModelConfig::TopicGamePlugin{id},
              [then = std::move(then)](const std::string&) { then(); });
}

void chooseThemeAndReload(Component& owner, const std::string& id) {
    // Runs on the server's answer, so the scene isn't loaded again before the choice has arrived.
    chooseTheme(owner, id, [] {
        OtherTool::WarningTip("主题皮肤配置成功，快来训练吧！");
        UtilityTool::ScenesUtility::LoadLocalScene();
    });
}

void ThemeCoverItem::fill(Object& content, const Ref<Object>& pattern, const Themes& themes,
                          const Callback<std::string>& chosen) {
    fillList(content, pattern, themes, [&](Object& card, const ThemeModelConfig::TopicGameList& theme) {
        ThemeCoverItem& item = *card.get<ThemeCoverItem>();
        // The card needs its own copy, because BtuttonOnClick reads the id from it long after this
        // lambda has ended.
        item.topicGameList = theme;
        item.chosen = chosen;
        item.TextName->text = theme.name;
        item.Cover->LoadImage("主题皮肤配置", theme.coverImgUrl);
    });
}

void ThemePanel::FirstOpenPanel() {
    firstOpen = true;
    fetch();
}

void ThemePanel::OpenPanel() {
    firstOpen = false;
    fetch();
}

void ThemePanel::show(const Themes& themes) {
    openPanel(object(), {*this, [this] { ClosePanel(); }});
    ThemeCoverItem::fill(*Content, CoverItem, themes, {*this, [this](const std::string& id) { choose(id); }});
}

void ThemePanel::ClosePanel() {
    closePanel(object());
    // The opener that ran last decides: after FirstOpenPanel closing leads home, after OpenPanel
    // the child stays in the mode.
    if (firstOpen) LoginRegistMgr::openHome();
}

}  // namespace courses
