#pragma once
// The rows that rise into the board: the higher the score, the wider the blocks and the more bombs and
// stones.
#include <deque>

#include "games/puzzle/mystery_circle/board.h"

namespace puzzle::mystery_circle {

class MysteryCircle_Leveling {
public:
    static int levelOf(int score);  // 0 to 10
    static Row LineReturn(int score);
    static Row MakeLine_Left(int level);
    static Row MakeLine_Right(int level);

    void MakeTutorialBlock();
    Row TutorialLineReturn();
    void ResetTutorial() { TutorialHurdleList.clear(); }

private:
    std::deque<Row> TutorialHurdleList;  // not yet handed out
};

}  // namespace puzzle::mystery_circle
