/*
 * Pure arithmetic on colours, counts and places, with no scene behind it, from which the game loop
 * decides whether to deal anew, over how many stacks and in what order.
 */
#include "games/sorting/plate_stacking/rules.h"

#include <numeric>

namespace sorting::plate_stacking {
namespace {
constexpr float halfCell = 0.65f;
constexpr int lastEarlyShuffle = 4, manyPlates = 20, fewStacks = 4;
}  // namespace

PlateStackedItemColor colorOfSign(char sign) {
    const size_t number = colorSigns.find(sign);
    // A sign that is not in the list becomes Default.
    return PlateStackedItemColor(number == colorSigns.npos ? 0 : number);
}

// Stack [2, 1, 0] stands at (1.3, 2.25, 0). The half storey lifts the middle of a ground cover to
// 0.75.
Vec3 StackPlan::place() const { return {at.x * halfCell, (at.y + 0.5f) * storeyHeight, at.z * halfCell}; }

ColorCounts countColors(const Colors& plates) {
    ColorCounts counts{};
    for (PlateStackedItemColor color : plates) counts[size_t(color)]++;
    return counts;
}

bool noMoveLeft(const Colors& tops) { return std::ranges::max(countColors(tops)) < 2; }

bool enoughToClear(const Colors& plates) { return std::ranges::max(countColors(plates)) >= MaxItemCount; }

int stacksToDealOver(int stacks, int plates, int shuffleCount) {
    return shuffleCount <= lastEarlyShuffle && plates > manyPlates ? std::min(stacks, fewStacks) : stacks;
}

std::vector<int> dealingOrder(const Colors& plates, int randomizeCount) {
    // On odd turns the counts are all zero, so the colour number alone decides.
    const ColorCounts counts = randomizeCount % 2 == 0 ? countColors(plates) : ColorCounts{};
    std::vector<int> order(plates.size());
    std::iota(order.begin(), order.end(), 0);
    std::ranges::stable_sort(order, {},
                             [&](int i) { return std::pair(counts[size_t(plates[i])], plates[i]); });
    return order;
}

}  // namespace sorting::plate_stacking
