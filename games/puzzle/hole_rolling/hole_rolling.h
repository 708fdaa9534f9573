#pragma once
// The child turns a maze until the ball in it rolls into the hole.
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/toggle.h"
#include "engine/world/content.h"
#include "games/puzzle/hole_rolling/level.h"

namespace puzzle::hole_rolling {

// What tells the three sets apart, besides their looks.
struct HoleSet {
    std::string name;  // begins its stored keys
    std::string menuScene, gameScene;
    bool allOpen = false;
    MazeShape shape = MazeShape::rings;
    std::vector<MazeLevel> levels;
    RECORD(name, menuScene, gameScene, allOpen, shape, levels)
};

// Leads through a set: in its menu scene to a level, in its game scene through that level.
class FindHoleGameMenus : public Component {
public:
    static inline std::map<std::string, int> levelOf;  // each set's, from 0

    Data<HoleSet> set;
    bool IsFindHoleGame = false;
    Ref<Toggle> music;

    // ---- The menu scene
    Ref<Object> MainMenu;
    Ref<LevelGrid> LevelSelectMenu;

    void ShowMainMenu();
    void ShowLevelSelectMenu();
    void LoadLevel(int number);  // from 1
    void Toggle_Music(bool on);

    // ---- The game scene
    Ref<Object> PauseMenu, GameOverMenu, LevelCompletedDialog, PauseButton, timer;
    Ref<Text> levelText;
    Ref<MazeBuilder> levelTemplate;
    Sound ballSplatSound, levelCompleteSound, gameOverSound, pauseSound;

    enum class Outcome { open, won, lost };
    Outcome outcome = Outcome::open;
    Ref<MazeBuilder> maze;

    void play(const MazeLevel& chosen);  // in place of the maze that stands
    void LevelCompleted();
    void GameOver();
    void NextLevel();
    void Reply();
    void ExitToMainMenu();
    void ShowPauseMenu();
    void HidePauseMenu();

    void created() override;
    FIELDS(set, IsFindHoleGame, music, MainMenu, LevelSelectMenu, PauseMenu, GameOverMenu,
           LevelCompletedDialog, PauseButton, timer, levelText, levelTemplate, ballSplatSound,
           levelCompleteSound, gameOverSound, pauseSound, ShowMainMenu, ShowLevelSelectMenu, LoadLevel,
           Toggle_Music, GameOver, NextLevel, Reply, ExitToMainMenu, ShowPauseMenu, HidePauseMenu)

private:
    int& level() const { return levelOf[set->name]; }
    int levelCount() const { return int(set->levels.size()); }
    void listLevels();
    void ShowLevelCompleteDialog();
    void ShowGameOverMenu();
    void hideTimerAndPause();
};

}  // namespace puzzle::hole_rolling
