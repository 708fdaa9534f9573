#pragma once
// The pages over the level. The menu stays below all the others.
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "games/tile_templates/bus_stop/coins_and_sounds.h"
#include "games/tile_templates/tile_kit/power_ups.h"
#include "games/tile_templates/tile_kit/ui_pages.h"

namespace tile_templates::bus_stop {

class BusStopBusStopUIMainMenu : public BusStopUIPage {
public:
    Ref<BusStopCurrencyUIPanelSimple> coinsPanel;
    Ref<Text> levelText;
    BusStopUIScaleAnimation coinsLabelScalable, levelScalable;

    void PlayShowAnimation() override;
    void PlayHideAnimation() override;
    void RefreshUI();
    FIELDS_OF(BusStopUIPage, coinsPanel, levelText, coinsLabelScalable, levelScalable, RefreshUI)
};

class BusStopBusStopUIGame : public BusStopUIPage {
public:
    Ref<Text> levelText;

    void PlayShowAnimation() override;
    void PlayHideAnimation() override;

    // For testers; the scene keeps their buttons off.
    void ReloadDev();
    void PrevLevelDev() { goBy(-1); }
    void NextLevelDev() { goBy(1); }
    FIELDS_OF(BusStopUIPage, levelText, ReloadDev, PrevLevelDev, NextLevelDev)

private:
    void goBy(int levels);
};

class BusStopBusStopUIComplete : public BusStopUIPage {
public:
    BusStopUIFadeAnimation backgroundFade;
    BusStopUIScaleAnimation levelCompleteLabel;

    void PlayShowAnimation() override;
    void PlayHideAnimation() override;
    void NextLevelButtonOnClick();
    FIELDS_OF(BusStopUIPage, backgroundFade, levelCompleteLabel, NextLevelButtonOnClick)
};

class BusStopBusStopUIGameOver : public BusStopUIPage {
public:
    BusStopUIFadeAnimation backgroundFade;
    BusStopUIScaleAnimation replayButtonScalable, homeButtonScalable;

    void PlayShowAnimation() override;
    void PlayHideAnimation() override;
    void ReplayButton();
    FIELDS_OF(BusStopUIPage, backgroundFade, replayButtonScalable, homeButtonScalable, ReplayButton)
};

class BusStopBusStopUISettings : public BusStopUIPage {
public:
    Ref<Image> background;
    Ref<Object> panel;
    Ref<Toggle> music;

    void PlayShowAnimation() override;
    void PlayHideAnimation() override;
    void OnCloseButtonClicked();
    void OnBackgroundClicked();
    void ToggleMusic(bool on);
    void HomeBtnOnClick(bool isGameMain);
    FIELDS_OF(BusStopUIPage, background, panel, music, OnCloseButtonClicked, OnBackgroundClicked, ToggleMusic,
              HomeBtnOnClick)
};

// Beside a button.
class BusStopSettingsPanelButton : public Component {
public:
    void created() override;
    FIELDS()
};

}  // namespace tile_templates::bus_stop
