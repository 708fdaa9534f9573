#pragma once
// The rules, without a screen. Row 0 is the lowest.
#include "games/kit/cell_board.h"

namespace match::colour_chain {

using ColorBoard = CellBoard<int>;
constexpr int emptyCell = -1;

constexpr int pointsFor(int length) { return length * (length - 1); }

// What the finger has strung together so far.
struct Chain {
    enum class Change { none, added, takenBack };
    std::vector<Cell> cells;

    Change touch(const ColorBoard& board, Cell cell);
    int length() const { return int(cells.size()); }
    bool IsValidInput() const { return length() >= 2; }
};

struct Fall {
    Cell from, to;
};
// Closes the gaps, from the bottom up. The empty cells end at the top of their columns.
std::vector<Fall> MoveElements(ColorBoard& board);

}  // namespace match::colour_chain
