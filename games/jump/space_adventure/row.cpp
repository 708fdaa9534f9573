#include "games/jump/space_adventure/row.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"

namespace jump::space_adventure {

namespace {
constexpr int tries = 100;
constexpr int mostHops = 1;
constexpr float reach = 0.85f;  // from a lane, within which a biscuit meets the rocket there
}  // namespace

int farthestWayOut(const std::vector<float>& obstacles, float halfWidth) {
    const int outermost = int(halfWidth);
    auto isFree = [&](int lane) {
        return std::abs(lane) <= outermost &&
               std::ranges::all_of(obstacles, [&](float one) { return std::abs(one - float(lane)) > reach; });
    };
    int farthest = 0;
    for (int lane = -outermost; lane <= outermost; lane++) {
        int hops = 0;
        while (hops <= 2 * outermost && !isFree(lane - hops) && !isFree(lane + hops)) hops++;
        farthest = std::max(farthest, hops);
    }
    return farthest;
}

Row drawRow(const RowRules& rules) {
    auto place = [&] { return randomFloat(-rules.halfWidth, rules.halfWidth); };
    Row row;
    const int count = randomInt(rules.minObstacles, rules.maxObstacles);
    for (int i = 0; i < tries; i++) {
        row.obstacles.clear();
        while (int(row.obstacles.size()) < count) row.obstacles.push_back(place());
        if (farthestWayOut(row.obstacles, rules.halfWidth) <= mostHops) break;
    }
    if (randomChance(rules.coinRate)) row.coin = place();
    if (randomChance(rules.fruitRate)) row.fruit = place();
    return row;
}

}  // namespace jump::space_adventure
