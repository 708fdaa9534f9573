#pragma once
// Choosing a theme, in every training mode.
#include "core/media/url_loaders.h"
#include "core/state/singletons.h"
#include "core/web/callback.h"
#include "engine/ui/text.h"
#include "shell/courses/theme_model_config.h"

namespace courses {

using Themes = std::vector<ThemeModelConfig::TopicGameList>;

// The last list of themes.
class ThemeModelManager : public Singleton<ThemeModelManager> {
public:
    ThemeModelConfig::TopicGameLisResult topicGameLisResult;

    ThemeModelManager();  // fetches the themes' skins ahead of their use
    void InitTopicGameList(const std::string& json);
};

void askForThemes(Component& owner, std::function<void()> then);  // they go to the ThemeModelManager
void chooseTheme(Component& owner, const std::string& id, std::function<void()> then);
void chooseThemeAndReload(Component& owner, const std::string& id);

class ThemeCoverItem : public Component {
public:
    ThemeModelConfig::TopicGameList topicGameList;
    Ref<LoadTextureUrl> Cover;
    Ref<Text> TextName;

    static void fill(Object& content, const Ref<Object>& pattern, const Themes& themes,
                     const Callback<std::string>& chosen);
    void BtuttonOnClick() { chosen(topicGameList.id); }
    FIELDS(Cover, TextName, BtuttonOnClick)

private:
    Callback<std::string> chosen;
};

// The choice as a panel. Who is asked at the first visit chooses a theme or goes home.
class ThemePanel : public Component {
public:
    bool firstOpen = false;
    Ref<Object> Content, CoverItem;

    void FirstOpenPanel();
    void OpenPanel();
    void ClosePanel();
    FIELDS(Content, CoverItem, OpenPanel, ClosePanel)

protected:
    virtual void fetch() = 0;  // and then show()
    virtual void choose(const std::string& id) = 0;
    void show(const Themes& themes);
};

}  // namespace courses
