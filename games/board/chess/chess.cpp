#include "games/board/chess/chess.h"

#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"

namespace board::chess {

namespace {
constexpr float lookAtEnd = 0.8f;  // seconds until a panel covers the last move
}

// ---- The way into a game

void ChineChessUIManager::StandaloneMode() {
    startPage->setOn(false);
    modePage->setOn(true);
}

void ChineChessUIManager::PveBtnOnClick() {
    chessPeople = ChessPeople::Computer;
    if (hostGivesLevel()) LevelOption(GameStatic::GameTrainDifficulty + 1);
    else levelPage->setOn(true);
}

void ChineChessUIManager::PVPMode() {
    chessPeople = ChessPeople::Two;
    LoadGame();
}

void ChineChessUIManager::LevelOption(int Level) {
    currentLevel = Level;
    LoadGame();
}

void ChineChessUIManager::LoadGame() {
    closeWinPanels();
    if (chessPeople == ChessPeople::Computer) levelPlayed = currentLevel - 1;
    gameManager->game.ResetGame(chessPeople, currentLevel);
    modePage->setOn(false);
    levelPage->setOn(false);
    gamePage->setOn(true);
}

// ---- During a game

void ChineChessUIManager::frame() {
    ChineChessGame& game = gameManager->game;
    if (tip->words->text != game.tip()) tip->say(game.tip());
    for (const ChessSound sound : game.takeSounds()) playOnce(audioclips.at(size_t(sound)));
    if (const auto winner = game.takeWinner())
        winPanel = after(lookAtEnd, [this, winner] { ShowWinPanel(*winner); });
}

void ChineChessUIManager::ShowWinPanel(ChessWinner winner) {
    if (winner == ChessWinner::Red) Panel_Red_Win->show(false);
    else Panel_Blue_Win->show(chessPeople == ChessPeople::Computer);
}

void ChineChessUIManager::UnDo() {
    gameManager->game.ResetChess();
    if (!gameManager->game.gameOver()) closeWinPanels();
}

// ---- The way out

void ChineChessUIManager::Replay() { UtilityTool::ScenesUtility::LoadLocalSceneAsync(); }

void ChineChessUIManager::ReturnToMain() {
    closeWinPanels();
    gameManager->game.Replay();
    gamePage->setOn(false);
    modePage->setOn(true);
}

void ChineChessUIManager::closeWinPanels() {
    winPanel.cancel();
    Panel_Red_Win->hide();
    Panel_Blue_Win->hide();
}

}  // namespace board::chess
