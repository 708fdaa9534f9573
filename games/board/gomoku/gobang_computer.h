#pragma once
// The computer's three gomoku players. Each scores an empty point by the rows that a stone there would make,
// for both colours alike: a good point makes own rows longer or blocks the other's.

#include "games/board/gomoku/gobang_board.h"

namespace board::gomoku {

// Reads the unbroken row through a point.
class GobangAILevelOne {
public:
    virtual ~GobangAILevelOne() = default;

    // Where to play next; none on a full board.
    std::optional<GobangPoint> PlayeChess(const GobangGrid& grid, ChessType chessColor) const;

    float GetScore(const GobangGrid& grid, GobangPoint point) const;

protected:
    virtual std::optional<GobangPoint> choose(const GobangGrid& grid, ChessType chessColor) const;
    virtual float CheckOneLine(const GobangGrid& grid, GobangPoint point, GobangPoint line,
                               ChessType colour) const;
};

// Sees rows with gaps as well.
class GobangAILevelTwo : public GobangAILevelOne {
protected:
    float CheckOneLine(const GobangGrid& grid, GobangPoint point, GobangPoint line,
                       ChessType colour) const override;
};

// Tries its four best points three stones further.
class GobangAILevelThree : public GobangAILevelTwo {
protected:
    std::optional<GobangPoint> choose(const GobangGrid& grid, ChessType chessColor) const override;

private:
    struct Candidate {
        GobangPoint pos;
        float value;
    };

    // Up to four good points. A new one takes the place of the first that it beats, not of the worst.
    std::vector<Candidate> GetList(const GobangGrid& grid, bool mySelf) const;
    float AlphaBeta(const Candidate& node, GobangGrid grid, ChessType chess, int deep, bool mySelf,
                    float alpha, float beta) const;
};

}  // namespace board::gomoku
