#pragma once
// Draws levels: clocks on towers that stand by themselves. slingshot_birds_test.cpp plays each drawn one in
// the game itself and keeps those that most hands win. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='Slingfowl.DISABLED_WriteLevels'
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/slingshot_birds/level.h"

namespace physics_drawing::slingshot_birds {

constexpr float floorHeight = -4.7f, fieldEnd = 8.4f;
constexpr int modeCount = 3, levelsInMode = 45;
constexpr int levelsOnPage = 15;  // of the list; each page brings something new

// What a level is drawn from. Each tower bears or shelters a clock.
struct Recipe {
    int from;       // the level of its difficulty that brings it
    int until = 0;  // the last one; 0: for ever
    int piles = 0, houses = 0, walls = 0, posts = 0, bridges = 0;
    int stools = 0, shelves = 0;  // that so many of the towers stand on
    int screens = 0, roofs = 0;   // before and above them; nothing breaks them
    std::vector<Bird> birds{};    // besides the plain ones
};
const Recipe& recipeAfter(const Recipe* last, int mode, int number, Random& chance);

// `hard` from 0 to 1. Nothing when this draw didn't come out.
std::optional<Level> drawLevel(const Recipe& recipe, float hard, Random& chance);

}  // namespace physics_drawing::slingshot_birds
