#pragma once
// Draws levels: friends and what stands in the way, such that each rope can be reached.
// archer_rescue_test.cpp plays each drawn one in the game itself and keeps those that most hands win. To
// write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='ArcherRescue.DISABLED_WriteLevels'
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/archer_rescue/level.h"

namespace physics_drawing::archer_rescue {

constexpr int levelCount = 60;

// What a level is drawn from.
struct Recipe {
    int from;       // the level that brings it
    int until = 0;  // the last one; 0: for ever
    int friends = 1;
    int walls = 0;                             // each bars the straight way to a friend
    int sheep = 0, crates = 0;                 // they stand on a ledge, in the line of a shot
    int birds = 0, windmills = 0;              // they move through one
    bool teleport = false, dispenser = false;  // the way round a wall
};
const Recipe& recipeAfter(const Recipe* last, int number, Random& chance);

// Nothing when this draw didn't come out.
std::optional<Level> drawLevel(int number, const Recipe& recipe, Random& chance);

// ---- How to hit something with a full pull

constexpr float arrowSpeed = 18;  // units a second

// Degrees above the ground; none when it is out of reach.
std::optional<float> angleTo(Vec2 way);

// Where an arrow shot at this angle is after so many seconds, as seen from the bow.
Vec2 placeAfter(float seconds, float angle);

}  // namespace physics_drawing::archer_rescue
