#pragma once
// What a level is, and the rules that need no screen.
#include <algorithm>
#include <array>

#include "engine/base/json.h"
#include "engine/base/math.h"

namespace sorting::plate_stacking {

// clang-format off
enum class PlateStackedItemColor {
    Default, Red, Blue, Orange, Green, Yellow, Purple, Brown, DarkBlue, Pink, Cyan, Mint, DarkPurple, DarkPink,
    Silver, Gold, Black,
};
// clang-format on
using Colors = std::vector<PlateStackedItemColor>;
constexpr std::string_view colorSigns = ".RBOGYVNDPCMUFSAK";  // in levels.data, by colour number
PlateStackedItemColor colorOfSign(char sign);

constexpr int MaxItemCount = 10;      // so many of a colour clear together
constexpr float tileSize = 0.135f;    // a plate's height
constexpr float storeyHeight = 1.5f;  // of a cover, on which the next stack stands

struct StackPlan {
    Vec3 at{0};          // half cells across, storey, half cells back
    std::string plates;  // from the bottom up
    Vec3 place() const;  // of the middle of its cover
    RECORD(at, plates)
};

struct LevelPlan {
    int Time = 60, Prize = 10;
    float tallest = 0;  // so high its stacks may grow in play; the camera leaves room
    std::vector<StackPlan> stacks;
    RECORD(Time, Prize, tallest, stacks)
};

// From the colours on top of the stacks.
bool noMoveLeft(const Colors& tops);

// ---- Dealing anew when no move is left

using ColorCounts = std::array<int, colorSigns.size()>;
ColorCounts countColors(const Colors& plates);
bool enoughToClear(const Colors& plates);

// Over how many of the stacks the plates are dealt. Early on that makes few and tall ones.
int stacksToDealOver(int stacks, int plates, int shuffleCount);

// The places of the plates in the order of dealing: in turns the rarest colours first, and by colour number.
std::vector<int> dealingOrder(const Colors& plates, int randomizeCount);

}  // namespace sorting::plate_stacking
