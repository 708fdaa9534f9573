#include "games/board/gomoku/gobang_board.h"

namespace board::gomoku {

bool CheckWinner(const GobangGrid& grid, GobangPoint at) {
    for (const GobangPoint line : gobangLines) {
        int stones = 1;
        for (GobangPoint next = at + line; next.onBoard() && grid[next] == grid[at]; next = next + line)
            stones++;
        for (GobangPoint next = at - line; next.onBoard() && grid[next] == grid[at]; next = next - line)
            stones++;
        if (stones > 4) return true;
    }
    return false;
}

}  // namespace board::gomoku
