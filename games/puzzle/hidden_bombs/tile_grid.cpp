#include "games/puzzle/hidden_bombs/tile_grid.h"

#include "engine/base/random.h"

namespace puzzle::hidden_bombs {

void GreateThiefTileGrid::AddBombsToGrid(int count) {
    for (Cell cell : pickDistinct(cells(), count)) (*this)[cell].bomb = true;
}

void GreateThiefTileGrid::AssignBombNumbers() {
    for (Cell cell : cells()) (*this)[cell].ArroundBombNum = GetNumberOfSurroundingBombs(cell);
}

int GreateThiefTileGrid::GetNumberOfSurroundingBombs(Cell cell) const {
    return int(std::ranges::count_if(neighbours(cell, eightAround),
                                     [this](Cell next) { return (*this)[next].bomb; }));
}

std::vector<Cell> GreateThiefTileGrid::Reveal(Cell cell) {
    std::vector<Cell> uncovered;
    uncover(cell, uncovered);
    return uncovered;
}

void GreateThiefTileGrid::uncover(Cell cell, std::vector<Cell>& uncovered) {
    TileState& tile = (*this)[cell];
    if (!tile.canBeOpened()) return;
    tile.revealed = true;
    uncovered.push_back(cell);
    if (tile.bomb || tile.ArroundBombNum != 0) return;
    for (Cell next : neighbours(cell, eightAround)) uncover(next, uncovered);
}

bool GreateThiefTileGrid::SwitchFlag(Cell cell) {
    using enum GreateThiefFlagState;
    TileState& tile = (*this)[cell];
    if (tile.revealed || (tile.FlagState == None && BombTextCount() <= 0)) return false;
    tile.FlagState = tile.FlagState == None ? Flag : tile.FlagState == Flag ? Question : None;
    return true;
}

int GreateThiefTileGrid::BombTextCount() const {
    int left = 0;
    for (Cell cell : cells())
        left += (*this)[cell].bomb - ((*this)[cell].FlagState == GreateThiefFlagState::Flag);
    return left;
}

bool GreateThiefTileGrid::HasRevealedAllSafeTiles() const {
    return !find([](const TileState& tile) { return !tile.bomb && !tile.revealed; });
}

}  // namespace puzzle::hidden_bombs
