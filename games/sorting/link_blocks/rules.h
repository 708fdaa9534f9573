#pragma once
// The rules without a screen. Row 0 is the top one, where new blocks come in.
#include "engine/base/random.h"
#include "games/sorting/link_blocks/level.h"

namespace sorting::link_blocks {

constexpr int shortestLine = 3;
constexpr int superComboLine = 10;

// The cross at the end of a line, in cells from tip to tip.
struct Bomb {
    float range = 0, thickness = 1;
    bool big() const { return range > 0; }  // it swells first, and meanwhile the blocks fall
};
Bomb bombFor(int lineLength, bool superCombo);

// Counts a popped block, and tells for which objective. None when nobody wants it.
std::optional<size_t> countBlock(std::vector<Objective>& objectives, FruitTowerBlockColor color);
bool allDone(const std::vector<Objective>& objectives);

// What comes into each column: first the level's own colours, then wanted ones by chance.
class Supply {
public:
    explicit Supply(const FruitTowerLevelProperties& level) : level(&level), taken(level.BlockData.size()) {}
    FruitTowerBlockColor next(int column, Random& random = sharedRandom());
    size_t takenFrom(int column) const { return taken.at(column); }

private:
    const FruitTowerLevelProperties* level;
    std::vector<size_t> taken;
};

using Fruits = CellBoard<std::optional<FruitTowerBlockColor>>;
using Chain = std::vector<Cell>;

// For each cell at which a line can end, a long one that does; none longer than `longest`.
std::vector<Chain> possibleLines(const Fruits& fruits, int longest);

}  // namespace sorting::link_blocks
