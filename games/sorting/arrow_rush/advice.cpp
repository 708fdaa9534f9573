#include "games/sorting/arrow_rush/advice.h"

namespace sorting::arrow_rush {
namespace {
constexpr float spareWorth = 0.3f;  // an arrow that nobody needs still makes room for one that is wanted
}

Cell bestTap(const CellBoard<int>& colors, const Wanted& wanted) {
    CellBoard<bool> seen(colors.columns, colors.rows);
    Cell best;
    float most = 0;
    for (Cell cell : colors.cells()) {
        if (seen[cell] || colors[cell] == noColor) continue;
        const std::vector<Cell> group = GetNeighborList(colors, cell);
        for (Cell member : group) seen[member] = true;
        const int size = int(group.size()), needed = wanted[colors[cell]], useful = std::min(size, needed);
        const float worth = useful + spareWorth * (size - useful) + (needed > 0 && size >= needed);
        if (worth > most) most = worth, best = cell;
    }
    return best;
}

}  // namespace sorting::arrow_rush
