#pragma once
// A game of gomoku without its screen: taps go in, and what is to be shown can be read at any time.

#include "games/board/gomoku/gobang_board.h"

namespace board::gomoku {

// The players by the numbers that the menu stores: 0 and 1 are people, 2 to 4 the computer's three levels.
constexpr int firstGobangComputer = 2;

// The point under a place on the board, whose centre is at 0, 0 and whose points are one unit apart.
std::optional<GobangPoint> gobangPointAt(float x, float y);

class GobangGame {
public:
    explicit GobangGame(int blackPlayer = 0, int whitePlayer = 1);

    void Hiding() { gameStart = true; }  // the start overlay has gone
    void RetractChess();                 // the undo button: the last stone of each colour

    // Time passes and whoever is to move may play; `tapped` is where a person has just tapped.
    void frame(float seconds, std::optional<GobangPoint> tapped);

    bool running() const { return gameStart; }
    const GobangGrid& board() const { return grid; }
    const std::vector<GobangPoint>& stones() const { return chessStack; }  // the last one is the newest
    std::optional<ChessType> winner() const { return won; }
    ChessType colourToMove() const { return turn; }
    int playerOf(ChessType colour) const { return colour == ChessType::Black ? blackPlayer : whitePlayer; }
    bool isPerson(ChessType colour) const { return playerOf(colour) < firstGobangComputer; }

private:
    bool PlayChess(GobangPoint point);

    int blackPlayer, whitePlayer;
    ChessType turn = ChessType::Black;
    GobangGrid grid;
    std::vector<GobangPoint> chessStack;
    float timer = 0;  // seconds since the last stone
    bool gameStart = false;
    std::optional<ChessType> won;
};

}  // namespace board::gomoku
