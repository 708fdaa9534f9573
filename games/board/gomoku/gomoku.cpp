/*
 * Keeps the choice of players in the local prefs, where the board reads them when the game's scene
 * starts, so the choice outlives the change of scene. A level given by the host replaces the
 * choice, and the panel for the computer is then skipped.
 */
#include "games/board/gomoku/gomoku.h"

#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "games/board/gomoku/gobang_game.h"
#include "games/kit/host_level.h"

namespace board::gomoku {

using UtilityTool::ScenesUtility::LoadSceneAsync;

void GobangGameManager::created() {
    // With the label, as in the menu, the host's level is applied each time. Without it stored
    // players are left alone, or the colours just swapped would be undone when the scene loads
    // again.
    if (LeftTopLevelGroup || !LocalPrefs::HasKey("Player1") || !LocalPrefs::HasKey("Player2")) SetTagLevel();
}

// The host's level makes that computer black, and the child white.
void GobangGameManager::SetTagLevel() {
    if (LeftTopLevelGroup) showHostLevel(*LeftTopLevelGroup);
    if (!hostGivesLevel()) return;
    // Level 2 is stored as 2 + 2 = 4, the strongest computer.
    SetPlayer1(firstGobangComputer + GameStatic::GameTrainDifficulty);
    SetPlayer2(0);
}

void GobangGameManager::SetPlayer1(int i) { LocalPrefs::SetInt("Player1", i); }
void GobangGameManager::SetPlayer2(int i) { LocalPrefs::SetInt("Player2", i); }
void GobangGameManager::DoubleMode() { LocalPrefs::SetInt("Double", 10); }

void GobangGameManager::OnAIBtnOnClick() {
    if (hostGivesLevel()) return PlayGame();
    MenuPanel->setOn(false);
    AIPanel->setOn(true);
}

void GobangGameManager::PlayGame() { LoadSceneAsync(gameScene); }

void GobangGameManager::ChangeChessColor() {
    const int black = LocalPrefs::GetInt("Player1");
    SetPlayer1(LocalPrefs::GetInt("Player2"));
    SetPlayer2(black);
    PlayGame();
}

void GobangGameManager::OnReturnBtn() {
    LocalPrefs::SetInt("Double", 1);
    LoadSceneAsync(startScene);
}

}  // namespace board::gomoku
