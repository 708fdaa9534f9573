/*
 * Finds groups of equal names that touch along rows and columns, and closes the gaps that their
 * removal leaves. The two compress functions change the values in place and report the moves,
 * downward ones first when both are used.
 */
#include "games/match/group_popping/groups.h"

#include <utility>

namespace match::group_popping {

namespace {
bool ColumnHasItems(const Values& values, int x) {
    for (int y = 0; y < values.rows; y++)
        if (!values[{x, y}].empty()) return true;
    return false;
}

int GetNeighborCount(const Values& values, Cell cell) {
    // Empty names are equal to each other, so without this two empty cells would pass for a group.
    if (values[cell].empty()) return 0;
    return int(std::ranges::count_if(values.neighbours(cell),
                                     [&](Cell beside) { return values[beside] == values[cell]; }));
}

void slide(Values& values, Cell from, Cell to, std::vector<Slide>& slides) {
    // Items that stay put and empty cells are left out, so whoever replays the list finds an item
    // at the start of each slide.
    if (from == to || values[from].empty()) return;
    values[to] = std::exchange(values[from], {});
    slides.push_back({from, to});
}
}  // namespace

std::vector<Cell> SetAllNeighbors(const Values& values, Cell start) {
    if (GetNeighborCount(values, start) == 0) return {};
    return flood(values, {start}, [&](Cell cell) { return values[cell] == values[start]; });
}

bool AnyoneWithNeightbors(const Values& values) {
    return std::ranges::any_of(values.cells(), [&](Cell cell) { return GetNeighborCount(values, cell) > 0; });
}

std::vector<Slide> CompressVertical(Values& values) {
    std::vector<Slide> slides;
    for (int x = 0; x < values.columns; x++)
        for (int y = 0, lowest = 0; y < values.rows; y++)
            if (!values[{x, y}].empty()) slide(values, {x, y}, {x, lowest++}, slides);
    return slides;
}

std::vector<Slide> CompressRight(Values& values) {
    std::vector<Slide> slides;
    // An empty column does not move last. With items in columns 0 and 2 of five, column 2 goes to
    // 4 and then column 0 to 3.
    for (int x = values.columns - 1, last = x; x >= 0; x--) {
        if (!ColumnHasItems(values, x)) continue;
        for (int y = 0; y < values.rows; y++) slide(values, {x, y}, {last, y}, slides);
        last--;
    }
    return slides;
}

}  // namespace match::group_popping
