#pragma once
// Makes the levels. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=PlateStacking.DISABLED_Write
#include "games/sorting/plate_stacking/rules.h"

namespace sorting::plate_stacking {

constexpr int levelCount = 120;

LevelPlan makeLevel(int index);  // always the same one
std::string levelsFile();

}  // namespace sorting::plate_stacking
