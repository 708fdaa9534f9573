#pragma once
// Makes the levels: an outline of cells, a few fixed blocks in it, and the rest cut into connected shapes. To
// write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=BlockPuzzleLevels.DISABLED_Write
#include <string>

namespace block_templates::block_placement {

std::string levelsFile();  // the same in every run

}  // namespace block_templates::block_placement
