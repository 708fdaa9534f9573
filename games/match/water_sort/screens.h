#pragma once
#include "engine/ui/parts/level_grid.h"
#include "engine/ui/parts/page.h"
#include "games/match/water_sort/water_sort.h"

namespace match::water_sort {

// The menu: start page, the modes where the course names none, and a mode's levels.
class WSPMainUIManager : public Component {
public:
    Ref<Text> levelTag;
    Ref<Page> gameModePanel, levelsPanel;

    void OnClickPlay();
    void OnClickButton(int mode);
    void LevelTileUIOnClicked(int level);

    void started() override;
    FIELDS(levelTag, gameModePanel, levelsPanel, OnClickPlay, OnClickButton, LevelTileUIOnClicked)

private:
    WSPGameMode GameMode = WSPGameMode::Easy;
};

// Around the board: its buttons, and the way on when it is solved.
class WSPGameUIManager : public Component {
public:
    static constexpr int startOrder = 1;  // the board knows its level

    Ref<WSPLevelManager> board;
    Ref<Text> lvlTxt;
    Ref<Object> txtTutorial, winEffect;
    Ref<Button> undoButton;
    Ref<Page> settings, levelCompletePanel;

    void OnClickRestart();
    void OnClickMenu() { WSPGameManager::LoadMenu(); }
    void LoadNextLevel();

    void started() override;
    void frame() override { undoButton->usable = board->HaveUndo(); }
    FIELDS(board, lvlTxt, txtTutorial, winEffect, undoButton, settings, levelCompletePanel, OnClickRestart,
           OnClickMenu, LoadNextLevel)

private:
    Routine LevelCompletedEnumerator();
};

}  // namespace match::water_sort
