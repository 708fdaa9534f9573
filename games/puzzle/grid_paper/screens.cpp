#include "games/puzzle/grid_paper/screens.h"

#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "games/kit/levels_in_order.h"

namespace puzzle::grid_paper {

namespace {
using Game = DLPGameUtil;

constexpr const char* unlockedKey = "DLP_maxUnlockedLevel";
constexpr float afterButton = 0.05f;  // seconds
constexpr float admiring = 1.2f;      // the finished figure, before the page covers it
constexpr float hurryFrom = 5;        // seconds left
}  // namespace

int DLPGameUtil::maxUnlockedLevel() { return std::max(LocalPrefs::GetInt(unlockedKey), 0); }

void DLPGameUtil::unlock(int level) {
    if (level > maxUnlockedLevel()) LocalPrefs::SetInt(unlockedKey, level);
}

// ---- The chooser

void DLPLevelManager::show() {
    Game::gameStatus = GameStatus::Start;  // the last course may have ended within a level
    levels->show(Game::totalLevelCount, levelsInOrder(Game::maxUnlockedLevel()));
    levels->object().setOn(true);
}

void DLPLevelManager::BtnSelectLevel(int number) {
    Game::currentLevel = number - 1;
    // The chooser goes when the paper comes, with no empty picture between; a second tap starts nothing.
    if (!pending()) after(afterButton, [this] { onStart(); });
}

// ---- The clock

void DLPUIManager::InitData(float totalTime) {
    MainPanel->setOn(false);
    PlayPanel->setOn(true);
    LevelText->text = formatText("第{0}关", Game::currentLevel + 1);
    soundSwitch->setSilently(appVolume() > 0);
    _rainmaingTime = totalTime;
    showTime();
}

void DLPUIManager::frame() {
    if (Game::gameStatus != GameStatus::Playing) return;
    const float before = std::ceil(_rainmaingTime);
    _rainmaingTime = std::max(_rainmaingTime - frameTime(), 0.0f);
    showTime();
    if (_rainmaingTime <= 0) LevelFailed();
    else if (_rainmaingTime <= hurryFrom && std::ceil(_rainmaingTime) < before) playOnce(hurryClip);
}

void DLPUIManager::showTime() { TimeText->text = toText(int(std::ceil(_rainmaingTime))); }

// ---- The end

void DLPUIManager::LevelFailed() {
    Game::gameStatus = GameStatus::Complete;
    playOnce(failClip);
    FailPanel->setOn(true);
}

void DLPUIManager::LevelCompleted() {
    Game::gameStatus = GameStatus::Complete;
    Game::unlock(Game::currentLevel + 1);
    pauseButton->setOn(false);
    playOnce(completeClip);
    after(admiring, [this] {
        playOnce(winClip);
        WinPanel->setOn(true);
    });
}

// ---- Buttons. During the rest no scene is reloaded, and nothing is left behind for the next course.

void DLPUIManager::BtnRestartGame(bool isStart) {
    IsRestart = UtilityTool::ScenesUtility::LoadLocalScene() && isStart;
}

void DLPUIManager::BtnNextGame() {
    BtnRestartGame(true);
    if (IsRestart) Game::currentLevel = (Game::currentLevel + 1) % Game::totalLevelCount;
}

void DLPUIManager::BtnIsPause(bool isPause) {
    if (Game::gameStatus == GameStatus::Complete) return;
    resuming.cancel();
    if (isPause) Game::gameStatus = GameStatus::Pause;
    else resuming = after(afterButton, [] { Game::gameStatus = GameStatus::Playing; });
}

void DLPUIManager::AudioControll(bool toggle) { setAppVolume(toggle ? 1 : 0); }

}  // namespace puzzle::grid_paper
