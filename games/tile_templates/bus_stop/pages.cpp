#include "games/tile_templates/bus_stop/pages.h"

#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"
#include "games/tile_templates/bus_stop/bus_stop.h"

namespace tile_templates::bus_stop {
namespace {
using UI = BusStopUIController;

const PageMotion smallPop{.duration = 0.5f, .multiplier = 1.05f};
const PageMotion labelPop{.duration = 1.3f, .delay = 1, .multiplier = 1.1f};
constexpr float completeFadeIn = 0.5f, completeFadeOut = 0.25f;
constexpr float overFade = 0.3f, overButtonsAfter = 0.24f;
constexpr float pulseSize = 1.05f, pulseTime = 0.9f;
constexpr float settingsTime = 0.3f, settingsDimming = 0.3f;
constexpr Vec2 belowScreen{0, -2000};

std::string levelLabel() { return formatText("第{0}关", levelSave().DisplayLevelNumber + 1); }
BusStopSoundContorller& sounds() { return *BusStopSoundContorller::Instance; }
}  // namespace

// ---- Menu and play

void BusStopBusStopUIMainMenu::PlayShowAnimation() {
    BusStopTutorialCanvasController::Instance->SetParent(object());
    RefreshUI();
    levelScalable.Show(*this, smallPop);
    coinsLabelScalable.Show(*this);
    UI::OnPageOpened(*this);
}

void BusStopBusStopUIMainMenu::PlayHideAnimation() {
    coinsLabelScalable.Hide(*this);
    levelScalable.Hide(*this);
    UI::OnPageClosed(*this);
}

void BusStopBusStopUIMainMenu::RefreshUI() {
    levelText->text = levelLabel();
    coinsPanel->RefreshCoins();
}

void BusStopBusStopUIGame::PlayShowAnimation() {
    BusStopTutorialCanvasController::Instance->SetParent(object());
    levelText->text = levelLabel();
    UI::OnPageOpened(*this);
}

void BusStopBusStopUIGame::PlayHideAnimation() {
    // The next level's hand points before this page is back.
    BusStopTutorialCanvasController::Instance->SetParent(UI::GetPage<BusStopBusStopUIMainMenu>()->object());
    UI::OnPageClosed(*this);
}

void BusStopBusStopUIGame::ReloadDev() { BusStopGameController::Instance->RefreshLevelDev(); }

void BusStopBusStopUIGame::goBy(int levels) {
    BusStopLevelBusStopISave& save = levelSave();
    save.RealLevelNumber = save.DisplayLevelNumber = std::max(save.DisplayLevelNumber + levels, 0);
    levelText->text = levelLabel();
    ReloadDev();
}

// ---- The two ends

void BusStopBusStopUIComplete::PlayShowAnimation() {
    backgroundFade.Show(*this,
                        {.duration = completeFadeIn, .onCompleted = [] { sounds().PlayLevelComplete(); }});
    levelCompleteLabel.Show(*this, labelPop);
}

void BusStopBusStopUIComplete::PlayHideAnimation() {
    backgroundFade.Hide(*this,
                        {.duration = completeFadeOut, .onCompleted = [this] { UI::OnPageClosed(*this); }});
}

void BusStopBusStopUIComplete::NextLevelButtonOnClick() {
    UI::HidePage<BusStopBusStopUIComplete>();
    BusStopGameController::Instance->LoadNextLevel();
}

void BusStopBusStopUIGameOver::PlayShowAnimation() {
    for (auto* button : {&replayButtonScalable, &homeButtonScalable}) button->Hide(*this);
    backgroundFade.Show(*this, {.duration = overFade});
    after(overButtonsAfter, [this] {
        for (auto* button : {&replayButtonScalable, &homeButtonScalable}) {
            button->Show(*this, smallPop);
            // The button pulses inside what pops.
            DOPingPongScale(*this, button->target->child(0), 1, pulseSize, pulseTime, Ease::InQuad,
                            Ease::OutQuad)
                .unscaled();
        }
        UI::OnPageOpened(*this);
        sounds().PlayLevelFail();
    });
}

void BusStopBusStopUIGameOver::PlayHideAnimation() {
    backgroundFade.Hide(*this, {.duration = overFade, .onCompleted = [this] { UI::OnPageClosed(*this); }});
}

void BusStopBusStopUIGameOver::ReplayButton() {
    UI::HidePage<BusStopBusStopUIGameOver>();
    BusStopGameController::Instance->ReplayLevel();
}

// ---- Settings

void BusStopBusStopUISettings::PlayShowAnimation() {
    music->setSilently(appVolume() > 0);
    slideTo(*panel, Vec2(0), settingsTime).alone().from(belowScreen).ease(Ease::OutSine);
    change(*background, background->color.a, settingsDimming, settingsTime)
        .alone()
        .from(0.0f)
        .then(*this, [this] {
            UI::OnPageOpened(*this);
            UI::OnPopupWindowOpened(*this);
        });
}

void BusStopBusStopUISettings::PlayHideAnimation() {
    slideTo(*panel, belowScreen, settingsTime).alone().ease(Ease::InSine);
    endTweens(*background);
    change(*background, background->color.a, 0, settingsTime).then(*this, [this] {
        UI::OnPageClosed(*this);
        UI::OnPopupWindowClosed(*this);
    });
}

void BusStopBusStopUISettings::OnCloseButtonClicked() {
    UI::HidePage<BusStopBusStopUISettings>();
    sounds().PlayUIButton();
}

void BusStopBusStopUISettings::OnBackgroundClicked() { UI::HidePage<BusStopBusStopUISettings>(); }

void BusStopBusStopUISettings::ToggleMusic(bool on) { setAppVolume(on ? 1 : 0); }

void BusStopBusStopUISettings::HomeBtnOnClick(bool isGameMain) {
    GameStatic::IsGameMain = isGameMain;
    UtilityTool::ScenesUtility::LoadScene("BusStop");
}

void BusStopSettingsPanelButton::created() {
    get<Button>()->onClick.add(*this, [] {
        UI::ShowPage<BusStopBusStopUISettings>();
        sounds().PlayUIButton();
    });
}

}  // namespace tile_templates::bus_stop
