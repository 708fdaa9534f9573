#pragma once
// The rules of the board without its screen. Row 0 is the bottom one.
#include <string>

#include "games/kit/cell_board.h"

namespace match::group_popping {

using Values = CellBoard<std::string>;  // the name of each item's picture; empty where there is none

// All that hang together with this item, itself included; nothing when it stands alone.
std::vector<Cell> SetAllNeighbors(const Values& values, Cell start);
bool AnyoneWithNeightbors(const Values& values);

// Both close the gaps and tell what went where, in an order in which it can be done again.
struct Slide {
    Cell from, to;
};
std::vector<Slide> CompressVertical(Values& values);
std::vector<Slide> CompressRight(Values& values);

}  // namespace match::group_popping
