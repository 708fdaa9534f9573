#pragma once
// The order of the tiles of a sliding picture. Positions count row by row from the top left; tile k is at
// home on position k, and the last "tile" is the empty cell.
#include <vector>

#include "games/kit/cell_board.h"

namespace puzzle::fifteen_puzzle {

class TileOrder {
public:
    explicit TileOrder(int size = 4);  // cells a side: an even number

    int tileCount() const { return int(indexes.size()) - 1; }
    int positionOf(int tile) const { return indexes[tile]; }
    int gap() const { return indexes.back(); }
    Cell cellOf(int position) const { return {position % size, position / size}; }

    bool moveable(int tile) const;  // it lies next to the empty cell
    void slide(int tile);
    void shuffle();  // into an order that can be solved
    bool IsGameOver() const;

    static void Shuffle(std::vector<int>& a);
    bool IsSolvable(const std::vector<int>& positions) const;

private:
    int size;
    std::vector<int> indexes;  // the position of each tile
};

}  // namespace puzzle::fifteen_puzzle
