#pragma once
// Makes levels.data of the shared word lists. The game never calls it:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=CrosswordLevels.DISABLED_Write
#include "games/literacy/crossword/layout.h"

namespace literacy::crossword {

constexpr int mostColumns = 8, mostRows = 6;  // more would make the cells too small for a finger

// Whether it crosses a placed word on the same letter, and touches none in any other way.
bool fitsAmong(const ConjunctionsWordVector& word, const std::vector<ConjunctionsWordVector>& placed);

std::string levelsFile();

}  // namespace literacy::crossword
