#include "games/jump/space_adventure/row.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"

namespace jump::space_adventure {

namespace {
constexpr int tries = 100;
constexpr int mostHops = 2;
constexpr float calmMiddle = 1.1f;
constexpr float catchable = 0.4f;  // from its lane

bool keepsAway(float place, const std::vector<float>& obstacles) {
    return std::ranges::all_of(obstacles, [&](float one) { return std::abs(one - place) > reach; });
}
}  // namespace

int wayOut(int lane, const std::vector<float>& obstacles, float halfWidth) {
    const int outermost = int(halfWidth);
    for (int hops = 0; hops <= 2 * outermost; hops++)
        for (int way : {-hops, hops})
            if (std::abs(lane + way) <= outermost && keepsAway(float(lane + way), obstacles)) return way;
    return 2 * outermost + 1;
}

int farthestWayOut(const std::vector<float>& obstacles, float halfWidth) {
    int farthest = 0;
    for (int lane = -int(halfWidth); lane <= int(halfWidth); lane++)
        farthest = std::max(farthest, std::abs(wayOut(lane, obstacles, halfWidth)));
    return farthest;
}

Row drawRow(const RowRules& rules) {
    auto place = [&] {
        float x = 0;
        for (int i = 0; i < tries; i++) {
            x = randomFloat(-rules.halfWidth, rules.halfWidth);
            if (!rules.calm || std::abs(x) > calmMiddle) break;
        }
        return x;
    };
    Row row;
    const int count = randomInt(rules.minObstacles, rules.maxObstacles);
    for (int i = 0; i < tries; i++) {
        row.obstacles.clear();
        while (int(row.obstacles.size()) < count) row.obstacles.push_back(place());
        if (farthestWayOut(row.obstacles, rules.halfWidth) <= mostHops) break;
    }
    // Nothing tempts a child into a biscuit: a treat can be caught from a free lane, or it stays away.
    auto treat = [&](float rate) -> std::optional<float> {
        const int most = randomChance(rate) ? tries : 0;
        for (int i = 0; i < most; i++) {
            const float x = place(), lane = std::round(x);
            if (std::abs(x - lane) > catchable || !keepsAway(lane, row.obstacles) ||
                !keepsAway(x, row.obstacles))
                continue;
            if (!row.fruit || std::abs(*row.fruit - x) > reach) return x;
        }
        return {};
    };
    row.fruit = treat(rules.fruitRate);
    row.coin = treat(rules.coinRate);
    return row;
}

}  // namespace jump::space_adventure
