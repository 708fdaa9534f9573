/*
 * Deals pairs of pictures inside an empty ring and finds paths between equal ones. Compare() tries
 * a straight line, then one corner, then two, each search built on the one before, so the first
 * path found has the fewest turns.
 */
#include "games/match/link_pairs/link_board.h"

#include "engine/base/random.h"

namespace match::link_pairs {

namespace {
constexpr Cell searchOrder[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};  // for a second turn

int signOf(int number) { return (number > 0) - (number < 0); }
}  // namespace

LinkBoard LinkBoard::Spawn(int columns, int rows, int count) {
    std::vector<int> dealt;
    // Two of a kind at a time, so each picture occurs an even number of times. An odd number of
    // cells leaves the last one empty: 3 by 3 gets four pairs.
    for (int pair = 0; pair < columns * rows / 2; pair++) dealt.insert(dealt.end(), 2, randomInt(0, count));
    dealt = shuffled(dealt);

    LinkBoard board{{columns + 2, rows + 2, empty}};
    // Shifted by one for the ring: with four columns, tile 5 goes to {2, 2}.
    for (int i = 0; i < int(dealt.size()); i++) board.pictures[{1 + i % columns, 1 + i / columns}] = dealt[i];
    return board;
}

std::vector<Cell> LinkBoard::tiles() const {
    return pictures.findAll([](int picture) { return picture != empty; });
}

LinkBoard::Path LinkBoard::Compare(Cell a, Cell b) const {
    if (a == b || pictures[a] == empty || pictures[a] != pictures[b]) return {};
    if (straight(a, b)) return {a, b};
    if (std::optional<Cell> corner = CheckTwoStep(a, b)) return {a, *corner, b};
    return CheckThreeStep(a, b);
}

std::optional<std::pair<Cell, Cell>> LinkBoard::anyPair() const {
    const std::vector<Cell> all = tiles();
    for (auto a = all.begin(); a != all.end(); ++a)
        for (auto b = a + 1; b != all.end(); ++b)
            if (!Compare(*a, *b).empty()) return std::pair{*a, *b};
    return {};
}

// In one row or column, with nothing between them.
bool LinkBoard::straight(Cell a, Cell b) const {
    // Keeps the step along one axis; on a slanted step the loop could miss b and not end.
    if (a.x != b.x && a.y != b.y) return false;
    const Cell step{signOf(b.x - a.x), signOf(b.y - a.y)};
    for (Cell cell = a + step; cell != b; cell = cell + step)
        if (!isFree(cell)) return false;
    return true;
}

std::optional<Cell> LinkBoard::CheckTwoStep(Cell a, Cell b) const {
    if (a.x == b.x || a.y == b.y) return {};
    for (Cell corner : {Cell{b.x, a.y}, Cell{a.x, b.y}})
        if (isFree(corner) && straight(a, corner) && straight(corner, b)) return corner;
    return {};
}

LinkBoard::Path LinkBoard::CheckThreeStep(Cell a, Cell b) const {
    for (Cell step : searchOrder)
        for (Cell second = b + step; isFree(second); second = second + step)
            if (std::optional<Cell> first = CheckTwoStep(a, second)) return {a, *first, second, b};
    return {};
}

}  // namespace match::link_pairs
