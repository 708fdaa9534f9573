#include "games/puzzle/hole_rolling/hole_rolling.h"

#include "games/kit/host_level.h"
#include "games/puzzle/hole_rolling/progress.h"

namespace puzzle::hole_rolling {
namespace {
constexpr float endDelay = 1;  // seconds from the ball's end to its page
}  // namespace

void FindHoleGameMenus::created() {
    music->setSilently(appVolume() > 0);
    if (!IsFindHoleGame) return;
    FindHoleVars::levelTimer = FindHoleVars::start;
    level() = std::clamp(std::exchange(levelAsked, {}).value_or(level()), 0, levelCount() - 1);
    levelText->text = formatText("第{0}关", level() + 1);
    play(set->levels[size_t(level())]);
}

void FindHoleGameMenus::ShowMainMenu() {
    MainMenu->setOn(true);
    LevelSelectMenu->object().setOn(false);
}

void FindHoleGameMenus::ShowLevelSelectMenu() {
    listLevels();
    MainMenu->setOn(false);
    LevelSelectMenu->object().setOn(true);
}

void FindHoleGameMenus::listLevels() {
    const Progress progress{set->name};
    const bool allOpen = set->allOpen;
    if (allOpen) logInfo("寻找黑洞关卡全开");
    LevelSelectMenu->show(levelCount(), [progress, allOpen](int number) {
        const int stars = progress.stars(number);
        // Where all are open, a child may have leapt over this one.
        const bool played = stars > 0 || (!allOpen && number < progress.unlocked());
        return LevelState{allOpen || number <= std::max(progress.unlocked(), 1), played ? stars : -1};
    });
}

void FindHoleGameMenus::LoadLevel(int number) {
    level() = number - 1;
    Reply();
}

void FindHoleGameMenus::Toggle_Music(bool on) { setAppVolume(on ? 1 : 0); }

void FindHoleGameMenus::play(const MazeLevel& chosen) {
    if (maze) destroyNow(maze->object());
    maze = copy(levelTemplate);
    maze->build(MazePlan(set->shape, chosen.size), chosen);
    maze->ball->onHole.add(*this, [this] { LevelCompleted(); });
    maze->ball->onLost.add(*this, [this] { GameOver(); });
}

void FindHoleGameMenus::LevelCompleted() {
    if (outcome != Outcome::open) return;
    outcome = Outcome::won;
    maze->wheel->setOn(false);
    // The timer runs on until then, and the stars go by what it shows.
    after(endDelay, [this] { ShowLevelCompleteDialog(); });
}

void FindHoleGameMenus::ShowLevelCompleteDialog() {
    hideTimerAndPause();
    LevelCompletedDialog->setOn(true);
    playOnce(levelCompleteSound);
    Progress{set->name}.complete(level() + 1, FindHoleVars::levelTimer);
}

void FindHoleGameMenus::GameOver() {
    if (outcome != Outcome::open) return;
    outcome = Outcome::lost;
    playOnce(ballSplatSound);
    maze->explosion->setParent(maze->object());
    maze->explosion->setOn(true);
    maze->wheel->setOn(false);
    hideTimerAndPause();
    destroy(maze->ball->object());
    after(endDelay, [this] { ShowGameOverMenu(); });
}

void FindHoleGameMenus::ShowGameOverMenu() {
    GameOverMenu->setOn(true);
    playOnce(gameOverSound);
}

void FindHoleGameMenus::hideTimerAndPause() {
    timer->setOn(false);
    PauseButton->setOn(false);
}

void FindHoleGameMenus::NextLevel() {
    if (++level() < levelCount()) Reply();
    else ExitToMainMenu();
}

// A new scene lets time run again by itself, unless the host holds it.
void FindHoleGameMenus::Reply() { loadScene(set->gameScene); }

void FindHoleGameMenus::ExitToMainMenu() { loadScene(set->menuScene); }

void FindHoleGameMenus::ShowPauseMenu() {
    playOnce(pauseSound);
    PauseMenu->setOn(true);
    PauseButton->setOn(false);
    setTimeScale(0);
}

void FindHoleGameMenus::HidePauseMenu() {
    PauseMenu->setOn(false);
    PauseButton->setOn(true);
    setTimeScale(1);
}

}  // namespace puzzle::hole_rolling
