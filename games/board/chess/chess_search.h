#pragma once
// How the computer chooses its move: it looks a few moves ahead and weighs up the pieces. It is always black.

#include <vector>

#include "games/board/chess/chess_rules.h"

namespace board::chess {

class ChineChessSearchEngine {
public:
    // Black's best move, looking `depth` moves ahead (1 to 7). None when black cannot move.
    // Three ahead takes 5 ms on average and 60 ms at worst, so it fits into a frame.
    std::optional<Chess> SearchAGoodMove(const ChessBoard& position, int depth);

    // Every move of one side, piece by piece from the left column to the right.
    static std::vector<Chess> CreatePossibleMove(const ChessBoard& position, bool red);

    // What the position is worth to the side to move.
    static int Eveluate(const ChessBoard& position, bool red);

private:
    int PrincipalVariation(int depth, bool red, int alpha, int beta);

    ChessBoard unrealBoard;
    int searchDepth = 0;
    std::optional<Chess> bestStep;
};

}  // namespace board::chess
