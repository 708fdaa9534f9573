#pragma once
// The pages around the board, and what is stored of the child's progress.
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/toggle.h"
#include "games/tile_templates/bubble_merge/recipe.h"
#include "games/tile_templates/tile_kit/power_ups.h"

namespace tile_templates::bubble_merge {

// Levels count from 0. Coins and stocks are the power-up controller's.
struct MCPSaveController {
    static int LevelId();  // in play, or chosen last
    static void setLevelId(int levelId);
    static int MaxLevelReached();
};

class MCPUIController : public Component {
public:
    Ref<Object> MainPanel, GamePanel, SettingPanel, WinPanel, OverPanel;
    Ref<Toggle> audioToggle;

    void Initialise();
    void showLevel(int levelId) const;  // on a clear screen

    void BackHome();
    void ButtonReplay();
    void ButtonNext();
    void ToggleAudio(bool toggle);
    void ButtonSetting(bool isPause);
    FIELDS(MainPanel, GamePanel, SettingPanel, WinPanel, OverPanel, audioToggle, BackHome, ButtonReplay,
           ButtonNext, ToggleAudio, ButtonSetting)
};

// What stands beside the board.
class MCPUIGame : public Component {
public:
    Ref<Text> movesLeft, levelText;
    Ref<Object> requirementsParent;
    Ref<MCPRequirementBehavior> requirementUITemplate;
    MCPFlyingObjects flyingObjects;

    void Initialise();
    void OnLevelStarted(int level);
    FIELDS(movesLeft, levelText, requirementsParent, requirementUITemplate, flyingObjects)
};

// Beside the grid of levels.
class MCPSelectManager : public Component {
public:
    void OnButtonClicked(int number);

    void enabled() override;
    FIELDS(OnButtonClicked)
};

class MCPGameController : public Component {
public:
    static inline Ref<MCPGameController> Instance;

    Ref<MCPUIController> uiController;
    Ref<PUController> powerUpController;

    void OnLevelStart(int levelId);
    static void OnLevelCompleted();
    static void OnLevelFailed();

    void created() override;
    void started() override { InitialiseGame(); }
    FIELDS(uiController, powerUpController)

private:
    void InitialiseGame();
};

}  // namespace tile_templates::bubble_merge
