#include "games/puzzle/openings/way_maker.h"

namespace puzzle {

std::vector<Cell> windingWay(const CellBoard<Openings>& board, Cell from, int steps, Random& chance) {
    std::vector<Cell> way{from};
    for (int step = 0; step < steps; step++) {
        std::vector<Cell> onward = board.neighbours(way.back());
        std::erase_if(onward,
                      [&](Cell cell) { return board[cell].count() || std::ranges::count(way, cell); });
        if (onward.empty()) return {};
        way.push_back(pick(onward, chance));
    }
    return way;
}

void openAlong(CellBoard<Openings>& board, const std::vector<Cell>& way) {
    for (size_t i = 1; i < way.size(); i++)
        for (Side side : allSides)
            if (way[i - 1] + stepTo(side) == way[i]) {
                board[way[i - 1]].open(side);
                board[way[i]].open(opposite(side));
            }
}

}  // namespace puzzle
