#pragma once
// Draws levels: things are strewn about, opened in some order, and stars are hung where the caps flew.
// Whoever opens them in a wrong order may find the way of a cap blocked. bottle_tap_test.cpp plays each drawn
// one in the game itself and keeps those that most hands win. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='BottleTap.DISABLED_WriteLevels'
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/bottle_tap/level.h"

namespace physics_drawing::bottle_tap {

constexpr int levelCount = 101;

// What a level is drawn from.
struct Recipe {
    int from;       // the level that brings it
    int until = 0;  // the last one; 0: for ever
    int standing = 0, lying = 0, cans = 0, hanging = 0, slanted = 0;
    int boards = 0, whirls = 0;
    bool bursting = false;  // it can't be won without
};
const Recipe& recipeAfter(const Recipe* last, int number, Random& chance);

// Nothing when this draw didn't come out, or a larger share of all orders would win it.
std::optional<Level> drawLevel(int number, const Recipe& recipe, float mostLuck, Random& chance);

}  // namespace physics_drawing::bottle_tap
