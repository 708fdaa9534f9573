#pragma once
// To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=ClearPathLevels.DISABLED_Write
#include "games/sorting/clear_path/level.h"

namespace sorting::clear_path {

constexpr int levelCount = 120;

Network makeLevel(int index);  // always the same one
std::string levelsFile();

}  // namespace sorting::clear_path
