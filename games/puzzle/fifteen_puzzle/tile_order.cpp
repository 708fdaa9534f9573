/*
 * Keeps the position of every tile and of the empty cell in one list, so a slide is just a swap of
 * two entries. A shuffle draws whole orders until the parity test accepts one.
 */
#include "games/puzzle/fifteen_puzzle/tile_order.h"

#include <numeric>

#include "games/kit/uneven_shuffles.h"

namespace puzzle::fifteen_puzzle {

TileOrder::TileOrder(int size) : size(size), indexes(size * size) {
    std::iota(indexes.begin(), indexes.end(), 0);
}

bool TileOrder::moveable(int tile) const {
    // With size 4, positions 11 and 12 are cells (3, 2) and (0, 3), four steps apart, so the end
    // of a row does not touch the next one.
    const Cell way = cellOf(gap()) - cellOf(indexes[tile]);
    return std::abs(way.x) + std::abs(way.y) == 1;
}

void TileOrder::slide(int tile) { std::swap(indexes[tile], indexes.back()); }

void TileOrder::shuffle() {
    do Shuffle(indexes);
    while (!IsSolvable(indexes));
}

bool TileOrder::IsGameOver() const { return std::ranges::is_sorted(indexes); }

void TileOrder::Shuffle(std::vector<int>& a) { swapEachWithEarlier(a); }

// No slide changes whether this sum is odd, and for the finished picture it is.
bool TileOrder::IsSolvable(const std::vector<int>& positions) const {
    int inversions = 0;
    for (int i = 0; i < tileCount(); i++)
        for (int j = i + 1; j < tileCount(); j++) inversions += positions[i] > positions[j];
    // Finished at size 4: no inversions, empty cell in row 3, sum 3. Swapping two neighbouring
    // tiles alone makes it 4, which is refused.
    return (inversions + cellOf(positions.back()).y) % 2 == 1;
}

}  // namespace puzzle::fifteen_puzzle
