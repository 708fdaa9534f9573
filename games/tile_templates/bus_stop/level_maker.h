#pragma once
// Makes and solves levels without a screen. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=BusStopLevels.DISABLED_Write
#include "games/tile_templates/bus_stop/level_data.h"

namespace tile_templates::bus_stop {

constexpr int levelCount = 120;
constexpr int slotsInDock = 7;

// The cells to tap, for a player who lets everybody arrive before the next tap. Empty when none is found
// soon.
std::vector<ElementPosition> solve(const BusStopLevelData& level);

WrittenLevel makeLevel(int index);  // always the same one
std::string levelsFile();

}  // namespace tile_templates::bus_stop
