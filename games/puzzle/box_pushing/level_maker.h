#pragma once
// Solves levels and makes them. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=BoxLevels.DISABLED_Write
#include "games/puzzle/box_pushing/warehouse.h"

namespace puzzle::box_pushing {

constexpr int levelCount = 180;

struct Solution {
    std::vector<Cell> steps;  // none: there is no way
    int pushes = 0;           // the fewest
    int positions = 0;        // that the solver had to look at

    // A long way counts, and so does the number of ways that lead nowhere.
    float hardness() const { return pushes + 2 * std::log2(float(positions)); }
};

// For closed rooms of at most 8 × 8 cells within their walls.
Solution solve(const Warehouse& house);
inline Solution solve(const Level& level) { return solve(Warehouse(level)); }

std::string levelsFile();  // from the easiest to the hardest

}  // namespace puzzle::box_pushing
