#include "games/match/colour_chain/chain.h"

#include "games/kit/holds.h"

namespace match::colour_chain {

Chain::Change Chain::touch(const ColorBoard& board, Cell cell) {
    if (length() >= 2 && cell == cells[length() - 2]) {
        cells.pop_back();
        return Change::takenBack;
    }
    if (!cells.empty()) {
        const Cell step = cell - cells.back();
        if (std::abs(step.x) > 1 || std::abs(step.y) > 1 || board[cell] != board[cells.back()])
            return Change::none;
        if (holds(cells, cell)) return Change::none;
    }
    cells.push_back(cell);
    return Change::added;
}

std::vector<Fall> MoveElements(ColorBoard& board) {
    std::vector<Fall> falls;
    for (Cell gap : board.cells())
        for (Cell above = gap; board[gap] == emptyCell && ++above.y < board.rows;) {
            if (board[above] == emptyCell) continue;
            std::swap(board[gap], board[above]);
            falls.push_back({above, gap});
        }
    return falls;
}

}  // namespace match::colour_chain
