#pragma once
// Makes and solves levels without a screen. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=BallSlidingLevels.DISABLED_Write
#include "games/puzzle/ball_sliding/tile_board.h"

namespace puzzle::ball_sliding {

// Few moves that make the track whole with every star on it, and never before. The search is drawn towards
// the track of `aim`. Empty when it finds none soon.
std::vector<Move> solve(const TileBoard& board, const TileBoard& aim);

int starsOn(const TileBoard& board, const std::vector<Cell>& way);

std::string levelsFile();  // always the same text; within a pack the solutions grow longer

}  // namespace puzzle::ball_sliding
