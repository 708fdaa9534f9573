#pragma once
// What lies on a floor of the road: rows of obstacles across the three lanes, and coins that show a way
// through. They are drawn anew for each run.
#include <array>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/random.h"

namespace runners::lane_runner {

constexpr float laneWidth = 1.8f;

// One pattern. A slot tells the number of its template, from 1, and a height; 0 leaves it empty. The first
// one of a column lies farthest ahead.
struct SetItem {
    static constexpr int columns = 5, slots = 31;  // each second column is a lane
    std::array<std::array<Vec2, slots>, columns> itemType{};
    int rows = 0;  // of obstacles
};

// The templates in the order of the scene's list; of obstacles there are two looks each.
enum Thing {
    nothing,
    coin,
    low,
    high = low + 2,
    wall = high + 2,
    magnet = wall + 2,
    multiplier,
    doubleJump,
    sprint
};

std::vector<SetItem> drawPatterns();

}  // namespace runners::lane_runner
