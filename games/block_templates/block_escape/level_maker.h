#pragma once
// Makes the levels: a solved board gains and loses blocks until it can be shuffled far enough from every
// solved one. The way back is then the shortest solution. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=BlockEscapeLevels.DISABLED_Write
#include <string>

namespace block_templates::block_escape {

std::string levelsFile();  // the same in every run

}  // namespace block_templates::block_escape
