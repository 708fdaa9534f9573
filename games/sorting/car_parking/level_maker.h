#pragma once
// Lays out the levels: first a gentle way for each car, then obstacles that leave those ways free.
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=CarParking.DISABLED_WriteLevels
#include <string>
#include <vector>

#include "engine/base/math.h"

namespace sorting::car_parking {

struct MadeLevel {
    std::string file;                     // its template
    std::vector<std::vector<Vec2>> ways;  // that win it, from each car to its spot
};

MadeLevel makeLevel(int number);

}  // namespace sorting::car_parking
