#pragma once
// The limited-time activities of the home answer: their list, and their pop-ups.
#include "core/media/url_loaders.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "shell/home/home/home_page_config.h"

namespace home::home {

class HomeActivitiesCenter;

class HomeActivitiesItem : public Component {
public:
    Ref<HomeActivitiesCenter> ActivitiesCenter;
    Ref<Text> Texttitle;
    Ref<Toggle> Togglg;

    void InitItem(const HomePageConfig::LimitedActivity& config, bool isActive);
    void RestItem(bool isActive);
    void ButtonClick();
    FIELDS(ActivitiesCenter, Texttitle, Togglg, ButtonClick)

private:
    HomePageConfig::LimitedActivity activity;
};

class HomeActivitiesCenter : public Component {
public:
    Ref<Object> Content, ActivitiesItem;
    Ref<::LoadTextureUrl> LoadTextureUrl;
    Ref<ScrollView> titles, poster;

    void OpenPanel();
    void ShowActivity(Ref<HomeActivitiesItem> item, const HomePageConfig::LimitedActivity& config);
    void ButtonTextrueSet() { ButTextrueSet(selected); }
    static void ButTextrueSet(const HomePageConfig::LimitedActivity& config);  // goes where it leads

    void frame() override;
    FIELDS(Content, ActivitiesItem, LoadTextureUrl, titles, poster, OpenPanel, ButtonTextrueSet)

private:
    Ref<HomeActivitiesItem> selectedItem;
    HomePageConfig::LimitedActivity selected;
};

class HomeFullScreenPop : public Component {
public:
    enum class AdvertiType {
        OpenSoftware,
        FirstTime,
        SevenDay,
        ThreeDay,
        EveryDay
    };  // by the server's number

    Ref<Object> Content, Item;

    void InitFullScreenPop();  // shows all that are due, one over the other
    static bool OpenAdverti(const std::string& name, int type);
    static bool DaySet(const std::string& name, int day);
    static void ButtonBack(const std::string& name, int type, Ref<Object> go);
    FIELDS(Content, Item)

private:
    void popUp(const std::string& name, const HomePageConfig::LimitedActivity& activity);
};

}  // namespace home::home
