#pragma once
// Draws levels: a throw first, then what stands in its way, and last the box where the ball comes down.
// box_throw_test.cpp lets the ball fly in the game itself, and keeps the levels that most hands win. To write
// levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='BoxThrow.DISABLED_WriteLevels'
#include <functional>
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/box_throw/level.h"

namespace physics_drawing::box_throw {

constexpr int levelCount = 120;

// What the ball meets on its way, one after the other.
enum class Meets { nothing, ramp, cushion, fan, button };

// What a level is drawn from.
struct Recipe {
    int from;       // the level that brings it
    int until = 0;  // the last one; 0: for ever
    Meets first = Meets::nothing, second = Meets::nothing;
    int walls = 0;        // to be flown over
    bool lamp = false;    // to be flown under
    bool high = false;    // the box stands on something
    bool backed = false;  // a wall behind it throws back what flies too far
};
const Recipe& recipeAfter(const Recipe* last, int number, Random& chance);

// Where a ball is after each step of physics, thrown with this pull in a level that may lack its box.
using Flight = std::function<std::vector<Vec2>(const Level& level, Vec2 pull)>;

// Nothing when this draw didn't come out.
std::optional<Level> drawLevel(int number, const Recipe& recipe, const Flight& fly, Random& chance);

}  // namespace physics_drawing::box_throw
