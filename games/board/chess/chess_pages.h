#pragma once
// The pages around the board of Chinese chess, its texts and its sounds.

#include "engine/media/sound.h"
#include "engine/ui/text.h"
#include "engine/world/timers.h"
#include "games/board/chess/chess_table.h"

class ChineChessUIManager : public Component {
public:
    Ref<Object> startPage, modePage, levelPage, gamePage;
    Ref<Object> Panel_Red_Win, Panel_Blue_Win;  // black's is the blue one
    Ref<Object> undoLoss;                       // on black's: the computer has won
    Ref<Text> LeftTopLevelGroup, tipUIText;
    std::vector<Sound> audioclips;  // by ChessSound

    void StandaloneMode();  // the start button
    void PveBtnOnClick();   // against the computer
    void PVPMode();         // two people
    void LevelOption(int Level);
    void LoadGame();  // also the same once more
    void UnDo();
    void Replay();
    void ReturnToMain();

    void created() override;
    void frame() override;
    FIELDS(startPage, modePage, levelPage, gamePage, Panel_Red_Win, Panel_Blue_Win, undoLoss,
           LeftTopLevelGroup, tipUIText, audioclips, StandaloneMode, PveBtnOnClick, PVPMode, LevelOption, LoadGame,
           UnDo, Replay, ReturnToMain)

private:
    void ShowWinPanel(ChessWinner winner);
    void closeWinPanels();

    Ref<ChineChessGameManager> gameManager;
    ChessPeople chessPeople = ChessPeople::None;
    int currentLevel = 1;
    Timer winPanel;
};
