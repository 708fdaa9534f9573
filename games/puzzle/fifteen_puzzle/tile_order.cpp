#include "games/puzzle/fifteen_puzzle/tile_order.h"

#include <numeric>
#include <queue>
#include <set>

#include "games/kit/holds.h"
#include "games/kit/uneven_shuffles.h"

namespace puzzle::fifteen_puzzle {

TileOrder::TileOrder(int size) : size(size), indexes(size * size) {
    std::iota(indexes.begin(), indexes.end(), 0);
    invertIndexes = indexes;
}

bool TileOrder::moveable(int tile) const {
    const Cell way = cellOf(gap()) - cellOf(indexes[tile]);
    return std::abs(way.x) + std::abs(way.y) == 1;
}

void TileOrder::slide(int tile) {
    std::swap(indexes[tile], indexes.back());
    UpdateInverIndexes();
}

void TileOrder::shuffle() {
    do Shuffle(indexes);
    while (!IsSolvable(indexes));
    UpdateInverIndexes();
}

bool TileOrder::IsGameOver() const { return std::ranges::is_sorted(indexes); }

// As a person does it: a few go home at a time, and the earlier ones stay.
std::vector<int> TileOrder::wayHome() const {
    const std::vector<std::vector<int>> stages = {{0, 1}, {2, 3},  {4, 5},
                                                  {6, 7}, {8, 12}, {9, 10, 11, 13, 14}};
    TileOrder order = *this;
    std::vector<int> slides, done;
    for (const std::vector<int>& stage : stages) {
        auto placesOf = [&](const TileOrder& one) {
            std::vector<int> places;
            for (int tile : stage) places.push_back(one.positionOf(tile));
            return places;
        };
        std::set<std::pair<std::vector<int>, int>> seen;
        std::queue<std::pair<TileOrder, std::vector<int>>> open({{order, slides}});
        for (; !open.empty() && placesOf(open.front().first) != stage; open.pop())
            for (int tile = 0; tile < tileCount(); tile++) {
                if (!open.front().first.moveable(tile) || holds(done, tile)) continue;
                auto [next, way] = open.front();
                next.slide(tile);
                way.push_back(tile);
                if (seen.emplace(placesOf(next), next.gap()).second) open.emplace(next, way);
            }
        if (open.empty()) return {};
        std::tie(order, slides) = open.front();
        done.insert(done.end(), stage.begin(), stage.end());
    }
    return slides;
}

void TileOrder::Shuffle(std::vector<int>& a) { swapEachWithEarlier(a); }

// No slide changes whether this sum is odd, and for the finished picture it is.
bool TileOrder::IsSolvable(const std::vector<int>& positions) const {
    int inversions = 0;
    for (int i = 0; i < tileCount(); i++)
        for (int j = i + 1; j < tileCount(); j++) inversions += positions[i] > positions[j];
    return (inversions + cellOf(positions.back()).y) % 2 == 1;
}

void TileOrder::UpdateInverIndexes() {
    for (int tile = 0; tile <= tileCount(); tile++) invertIndexes[indexes[tile]] = tile;
}

}  // namespace puzzle::fifteen_puzzle
