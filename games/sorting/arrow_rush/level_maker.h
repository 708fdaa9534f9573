#pragma once
// Makes the levels, and gives each its moves by playing it many times. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=ArrowRushRules.DISABLED_Write
#include "games/sorting/arrow_rush/rules.h"

namespace sorting::arrow_rush {

// What a thoughtful child would tap.
Cell bestTap(const CellBoard<int>& colors, const Wanted& wanted);

// Plays on until all targets are full. `care` is the share of well-chosen taps; the others land anywhere.
int movesToWin(ArrowRushLevelDesignData level, float care, Random& source);

std::string levelsFile();  // always the same

}  // namespace sorting::arrow_rush
