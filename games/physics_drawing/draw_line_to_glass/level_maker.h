#pragma once
// Draws levels: first a line and what bears it, then the toad where the water arrives. The game's test plays
// each in the game itself, and keeps those that most hands win and an idle one loses. To write levels.data
// anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='DrawLineToGlass.DISABLED_WriteLevels'
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/draw_line_to_glass/level.h"

namespace physics_drawing::draw_line_to_glass {

enum class Task {
    slide,   // from post to post
    pegs,    // the same on round ones
    coals,   // across what is hot
    bridge,  // over a gap in a slope
    leak,    // over a hole in one
    tip,     // a seesaw, by its weight
    hold,    // an orange, which would close the glass
    lid,     // which lies on the glass, and has to go
    net,     // that catches the toad
    knock,   // an orange off the glass
    prop,    // below the board on which the toad stands
    sill,    // along a board and beyond its end, with a back that stops the water
    back,    // to where the water came from
    wall,    // that stops what shoots past
    hat,     // on one post, so that it needs two legs
    hanger,  // the same on a peg
};

// What a level is drawn from.
struct Recipe {
    int from;       // the level that brings it
    int until = 0;  // the last one; 0: for ever
    Task task = Task::slide;
    bool led = false;   // water that would fall straight comes down a board
    bool high = false;  // the toad stands on something
    int more = 0;       // things that only stand about
};
// Another task than in the last levels, as far as there are enough.
const Recipe& recipeAfter(const std::vector<const Recipe*>& before, Random& chance);

// A level whose toad still has no place. `hard` is from 0 to 1.
std::optional<Level> draftLevel(const Recipe& recipe, float hard, Random& chance);

// Where drops have come down: their places at each of these heights of a glass's rim.
constexpr int rimHeights = 12;
constexpr float rimHeight(int number) { return trayHeight + toadHeight + 0.35f * float(number); }
using Stream = std::vector<std::vector<float>>;

// Puts the toad where most of it arrives, and whatever the task needs around it.
std::optional<Level> withToad(const Level& draft, const Recipe& recipe, const Stream& stream, Random& chance);

}  // namespace physics_drawing::draw_line_to_glass
