#pragma once
// The rules, apart from the screen: what a row of biscuits, coins and fruit brings, from left to right.
#include <optional>
#include <vector>

namespace jump::space_adventure {

struct Row {
    std::vector<float> obstacles;
    std::optional<float> coin, fruit;
};

struct RowRules {
    int minObstacles = 1, maxObstacles = 2;  // without the upper one
    float halfWidth = 3;                     // also the outermost lane
    float coinRate = 0, fruitRate = 0;
};
Row drawRow(const RowRules& rules);

// How many hops it takes at most from any lane to the nearest free one.
int farthestWayOut(const std::vector<float>& obstacles, float halfWidth);

}  // namespace jump::space_adventure
