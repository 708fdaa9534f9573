#pragma once
// Sets screws and plates on the toys. It feels for their surfaces with rays, and so needs an empty world:
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=ScrewLevels.DISABLED_Write
#include "games/sorting/screw_sorting/levels.h"
#include "games/sorting/screw_sorting/puzzle_maker.h"

namespace sorting::screw_sorting {

std::string levelsFile(const std::vector<Toy>& toys);

// For each screw of a model, those that hold whatever lies over its head.
std::vector<Screws> screwsAbove(const Object& root);

}  // namespace sorting::screw_sorting
