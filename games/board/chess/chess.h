#pragma once
// Chinese chess: the child plays red against the computer, or two children take turns, until a king is taken.
// Here are the pages around the board, the texts and the sounds.

#include "engine/media/sound.h"
#include "engine/ui/parts/companion.h"
#include "engine/world/timers.h"
#include "games/board/chess/chess_table.h"
#include "games/kit/host_level.h"
#include "games/kit/winner_page.h"

namespace board::chess {

class ChineChessUIManager : public Component {
public:
    Ref<ChineChessGameManager> gameManager;
    Ref<Object> startPage, modePage, levelPage, gamePage;
    Ref<WinnerPage> Panel_Red_Win, Panel_Blue_Win;  // black's is the blue one
    Ref<Text> LeftTopLevelGroup;
    Ref<Companion> tip;
    std::vector<Sound> audioclips;  // by ChessSound

    void StandaloneMode();  // the start button
    void PveBtnOnClick();   // against the computer
    void PVPMode();         // two people
    void LevelOption(int Level);
    void LoadGame();  // also the same once more
    void UnDo();
    void Replay();
    void ReturnToMain();

    void created() override { showHostLevel(*LeftTopLevelGroup); }
    void frame() override;
    FIELDS(gameManager, startPage, modePage, levelPage, gamePage, Panel_Red_Win, Panel_Blue_Win,
           LeftTopLevelGroup, tip, audioclips, StandaloneMode, PveBtnOnClick, PVPMode, LevelOption, LoadGame,
           UnDo, Replay, ReturnToMain)

private:
    void ShowWinPanel(ChessWinner winner);
    void closeWinPanels();

    ChessPeople chessPeople = ChessPeople::None;
    int currentLevel = 1;
    Timer winPanel;
};

}  // namespace board::chess
