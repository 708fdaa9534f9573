#pragma once
// Makes the levels: ways that cover a board and never run beside themselves. One is kept only if its dots can
// be joined in no other way, so a child who has joined all pairs has filled the board too. To write
// levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=DotConnectLevels.DISABLED_Write
#include <string>

namespace block_templates::dot_connect {

std::string levelsFile();  // the same in every run

}  // namespace block_templates::dot_connect
