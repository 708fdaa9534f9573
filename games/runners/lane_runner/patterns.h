#pragma once
// What lies on a floor of the road: rows of obstacles across the three lanes, and coins that show a way
// through. They are drawn anew for each run, from easy to hard, and only those count through which a child
// can get.
#include <array>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/random.h"

namespace runners::lane_runner {

constexpr float laneWidth = 1.8f;
constexpr float lanesPerSecond = 6 / laneWidth;  // of a change of lane

// One pattern. A slot tells the number of its template, from 1, and a height; 0 leaves it empty. The first
// one of a column lies farthest ahead.
struct SetItem {
    static constexpr int columns = 5, slots = 31;  // each second column is a lane
    std::array<std::array<Vec2, slots>, columns> itemType{};
};

// How a lane is passed at a row of obstacles.
enum class Past { freely, over, under, not_at_all };
struct Row {
    int place;  // along the floor, from -15 to 15
    std::array<Past, 3> lanes;
};

// Whoever comes in any lane gets through, at this speed and with time to think.
bool hasWay(const std::vector<Row>& rows, float speed);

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

// Stages of equal length, from the floor on which nothing stands to the hardest ones.
constexpr int stages = 12, patternsInStage = 8;
std::vector<SetItem> drawPatterns(float topSpeed);
std::vector<Row> rowsOf(const SetItem& pattern);

}  // namespace runners::lane_runner
