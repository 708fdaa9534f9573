/*
 * Joins the pages, the stored progress and the game controller. Starting a level stores its number
 * first and then shows it, and the replay, next and win steps all read that stored number back.
 * Levels count from 0 in storage and from 1 on the screen. Setup runs once through
 * InitialiseGame(), which also makes the shop's popups pause the game.
 */
#include "games/tile_templates/bubble_merge/screens.h"

#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "engine/world/single.h"
#include "games/kit/levels_in_order.h"
#include "games/kit/score.h"
#include "games/tile_templates/bubble_merge/bubble_merge.h"
#include "games/tile_templates/bubble_merge/sounds.h"
#include "games/tile_templates/tile_kit/ui_pages.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr const char *levelKey = "MCLevelId", *maxLevelKey = "MCMaxLevel";
constexpr int highestLevel = 999'999;  // whatever is stored
constexpr int coinsForWin = 20;
constexpr int listedLevels = 50;  // the way to later ones is from win to win

// Clamps on reading, so a negative or huge stored value still gives a usable level, and adding 1
// cannot overflow.
int storedLevel(const char* key) { return std::clamp(LocalPrefs::GetInt(key), 0, highestLevel); }
}  // namespace

int MCPSaveController::LevelId() { return storedLevel(levelKey); }
void MCPSaveController::setLevelId(int levelId) { LocalPrefs::SetInt(levelKey, levelId); }
int MCPSaveController::MaxLevelReached() { return storedLevel(maxLevelKey); }

// ---- The pages

void MCPUIController::Initialise() { audioToggle->setSilently(appVolume() > 0); }

// Switches off every other panel, so it works from any page, and shows the game before the level
// loads.
void MCPUIController::showLevel(int levelId) const {
    for (const Ref<Object>& panel : {MainPanel, SettingPanel, WinPanel, OverPanel}) panel->setOn(false);
    GamePanel->setOn(true);
    controller().LoadLevel(levelId);
}

void MCPUIController::BackHome() {
    playSound("ui_button_1");
    // During the rest break the scene stays, and so must its level.
    if (UtilityTool::ScenesUtility::LoadLocalScene()) controller().ClearLevel();
}

void MCPUIController::ButtonReplay() {
    playSound("ui_button_1");
    showLevel(MCPSaveController::LevelId());
}

// Moves the stored level on first; the replay then reads it and so plays the next one.
void MCPUIController::ButtonNext() {
    MCPSaveController::setLevelId(MCPSaveController::LevelId() + 1);
    ButtonReplay();
}

void MCPUIController::ToggleAudio(bool toggle) { setAppVolume(toggle ? 1 : 0); }

// One switch for both ways: opening the panel pauses the game and closing it resumes.
void MCPUIController::ButtonSetting(bool isPause) {
    SettingPanel->setOn(isPause);
    controller().setPaused(isPause);
}

void MCPUIGame::Initialise() {
    flyingObjects.Initialise();
    controller().OnTurnChanged.add(*this, [this] {
        // Never shows less than 0, even if the turn has passed the limit: limit 20 at turn 21
        // gives 0.
        movesLeft->text = toText(std::max(controller().TurnsLimit() - controller().Turn(), 0));
    });
}

void MCPUIGame::OnLevelStarted(int level) {
    // Level 0 is shown as 1.
    levelText->text = formatText("第{0}关", level + 1);
    PUController::Instance->OnLevelStarted(level);
}

void MCPSelectManager::enabled() {
    get<LevelGrid>()->show(listedLevels, levelsInOrder(MCPSaveController::MaxLevelReached()));
}

void MCPSelectManager::OnButtonClicked(int number) {
    playSound("ui_button_1");
    // The buttons count from 1 and the levels from 0, so button 1 starts level 0.
    MCPGameController::Instance->OnLevelStart(number - 1);
}

// ---- The game

void MCPGameController::created() { claim(Instance, *this, Newcomer::leaves); }

void MCPGameController::InitialiseGame() {
    uiController->Initialise();
    controller().trajectoryController->Init();
    powerUpController->Init();
    controller().Init();
    controller().gameScreen->Initialise();

    // Nothing is lost while the child buys.
    const Ref<BusStopUIController> pages = uiController->get<BusStopUIController>();
    pages->Init();
    pages->PopupOpened.add(*this, [](auto) { controller().setPaused(true); });
    pages->PopupClosed.add(*this, [](auto) { controller().setPaused(false); });
}

void MCPGameController::OnLevelStart(int levelId) {
    // Must be stored before play, since ButtonReplay() and OnLevelCompleted() take the level from
    // there.
    MCPSaveController::setLevelId(levelId);
    uiController->showLevel(levelId);
}

void MCPGameController::OnLevelCompleted() {
    // Stores the level that the win opens: winning level 4 stores 5. Only a better value is kept,
    // so replaying an early level loses no progress.
    keepBest(maxLevelKey, MCPSaveController::LevelId() + 1);
    Instance->uiController->WinPanel->setOn(true);
    // Paid for each win, also when the level was won before.
    Instance->powerUpController->coins().add(coinsForWin);
}

void MCPGameController::OnLevelFailed() { Instance->uiController->OverPanel->setOn(true); }

}  // namespace tile_templates::bubble_merge
