#pragma once
// Makes levels.data: puts dots on the outlines of pictures, where they follow them best. To write it anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=DotLevels.DISABLED_Write
#include <string>

namespace literacy::dot_to_dot {

std::string levelsFile();

}  // namespace literacy::dot_to_dot
