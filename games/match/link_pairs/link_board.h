#pragma once
// The rules of the board without its screen. A ring of empty cells lies around the tiles, so a path may go
// round the outside.
#include <utility>

#include "games/kit/cell_board.h"

namespace match::link_pairs {

class LinkBoard {
public:
    static constexpr int empty = -1;
    using Path = std::vector<Cell>;  // from one tile over its corners to the other

    CellBoard<int> pictures;  // the number of each cell's picture, or empty

    // Deals pairs, each of any of so many pictures. Nothing says that they can all be joined.
    static LinkBoard Spawn(int columns, int rows, int count);

    // The way with the fewest turns, at most two, between two tiles of one picture; else nothing.
    Path Compare(Cell a, Cell b) const;
    std::optional<std::pair<Cell, Cell>> anyPair() const;
    std::vector<Cell> tiles() const;
    void remove(Cell a, Cell b) { pictures[a] = pictures[b] = empty; }

private:
    bool isFree(Cell cell) const { return pictures.contains(cell) && pictures[cell] == empty; }
    bool straight(Cell a, Cell b) const;
    std::optional<Cell> CheckTwoStep(Cell a, Cell b) const;
    Path CheckThreeStep(Cell a, Cell b) const;
};

}  // namespace match::link_pairs
