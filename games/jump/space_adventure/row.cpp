/*
 * Draws a row at random and repeats the draw until a free lane is near from everywhere. Lanes are
 * whole numbers, while biscuits may lie anywhere between the outermost ones.
 */
#include "games/jump/space_adventure/row.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"

namespace jump::space_adventure {

namespace {
constexpr int tries = 100;
constexpr int mostHops = 1;
constexpr float reach = 0.85f;  // from a lane, within which a biscuit meets the rocket there

// A biscuit at 0.5 blocks lanes 0 and 1, one at 0.1 only lane 0. None blocks more than two, so
// three biscuits leave at least one of seven lanes free.
std::vector<float> freeLanes(const std::vector<float>& obstacles, float halfWidth) {
    std::vector<float> lanes;
    for (float lane = -std::floor(halfWidth); lane <= halfWidth; lane++)
        if (std::ranges::all_of(obstacles, [&](float one) { return std::abs(one - lane) > reach; }))
            lanes.push_back(lane);
    return lanes;
}
}  // namespace

int farthestWayOut(const std::vector<float>& obstacles, float halfWidth) {
    const std::vector<float> free = freeLanes(obstacles, halfWidth);
    float farthest = 0;
    for (float lane = -std::floor(halfWidth); lane <= halfWidth; lane++) {
        // More than any real distance, so a row without a free lane counts as 7 at halfWidth 3 and
        // is refused.
        float hops = 2 * halfWidth + 1;
        for (float one : free) hops = std::min(hops, std::abs(one - lane));
        farthest = std::max(farthest, hops);
    }
    return int(farthest);
}

Row drawRow(const RowRules& rules) {
    auto place = [&] { return randomFloat(-rules.halfWidth, rules.halfWidth); };
    Row row;
    const int count = randomInt(rules.minObstacles, rules.maxObstacles);
    // The count stays the same over all tries. If none of them passes, the last row is used as it
    // is.
    for (int i = 0; i < tries; i++) {
        row.obstacles.clear();
        while (int(row.obstacles.size()) < count) row.obstacles.push_back(place());
        if (farthestWayOut(row.obstacles, rules.halfWidth) <= mostHops) break;
    }
    // What is to be caught lies where the rocket may fly, and the coin beside the fruit.
    const std::vector<float> free = shuffled(freeLanes(row.obstacles, rules.halfWidth));
    // Needs at least one free lane. At halfWidth 3 an accepted row has three or more, as each
    // serves only itself and its two neighbours, so front and back differ.
    if (randomChance(rules.coinRate)) row.coin = free.front();
    if (randomChance(rules.fruitRate)) row.fruit = free.back();
    return row;
}

}  // namespace jump::space_adventure
