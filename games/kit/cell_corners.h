#pragma once
// The box around some cells: auto [low, high] = cornersOf(cells);
#include <utility>

#include "games/kit/cell_board.h"

// There must be at least one.
inline std::pair<Cell, Cell> cornersOf(const std::vector<Cell>& cells) {
    Cell low = cells.front(), high = low;
    for (Cell cell : cells) {
        low = {std::min(low.x, cell.x), std::min(low.y, cell.y)};
        high = {std::max(high.x, cell.x), std::max(high.y, cell.y)};
    }
    return {low, high};
}
