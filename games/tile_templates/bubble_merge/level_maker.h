#pragma once
// Makes the levels without a screen. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=BubbleMergeRules.DISABLED_Write
#include "games/tile_templates/bubble_merge/level_data.h"

namespace tile_templates::bubble_merge {

constexpr int levelCount = 90;

std::string levelsFile(const std::vector<MCPLevelShape>& shapes);  // always the same

}  // namespace tile_templates::bubble_merge
