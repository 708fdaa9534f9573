#pragma once
// Makes and solves levels without a screen. To write the missions' files anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=PipeRepairLevels.DISABLED_Write
#include "games/puzzle/pipe_repair/pipe_board.h"

namespace puzzle::pipe_repair {

constexpr int missionCount = 3, levelsInMission = 90;

// The fewest taps that win; none when nothing does.
std::optional<std::vector<Cell>> solve(const PipeBoard& board);

std::string missionFile(int mission);  // from 0; always the same text, the level with the fewest taps first

}  // namespace puzzle::pipe_repair
