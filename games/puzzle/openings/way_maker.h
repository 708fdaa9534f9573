#pragma once
// For making levels: ways through boards of pipes and tracks.
#include "engine/base/random.h"
#include "games/puzzle/openings/openings.h"

namespace puzzle {

// A way of so many steps by chance, with its start, through cells that are still closed. Empty when it gets
// stuck.
std::vector<Cell> windingWay(const CellBoard<Openings>& board, Cell from, int steps, Random& chance);
void openAlong(CellBoard<Openings>& board, const std::vector<Cell>& way);

}  // namespace puzzle
