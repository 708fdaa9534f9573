#pragma once
// Makes the levels. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=HexLevels.DISABLED_Write
#include <string>

namespace tile_templates::hex_arrows {

constexpr int levelCount = 180;

std::string levelsFile();  // always the same one

}  // namespace tile_templates::hex_arrows
