#pragma once
// Draws levels: first a line that saves the hero, then the land and the dangers around it. The game's test
// plays each in the game itself, and keeps those that most hands win and a line in the wrong place loses. To
// write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='LineRescue.DISABLED_WriteLevels'
#include "engine/base/random.h"
#include "games/physics_drawing/line_rescue/level.h"

namespace physics_drawing::line_rescue {

constexpr int levelCount = 240;
constexpr int lastForRings = 24;  // levels that may be won by a plain ring around the hero

enum class Place {
    field,   // on the ground
    mound,   // on a block
    hollow,  // between two blocks
    gap,     // over a pit
    gorge,   // over one between two blocks
    raft,    // over one that no line can span
    pillar,  // in the middle of one
    cave,    // open to one side
    brink,   // on its way into a pit
    leap,    // on its way home, over a pit
    slide,   // the same, down a slope
    chute,   // above the way home
    ferry,   // the same, over a pit
    ramp,    // on its way home, which stands on a block
    porch,   // near home, where something comes after it
    chase,   // the same, over a pit
};
enum class Danger {
    none,
    rocks,    // above
    thrown,   // from the side
    boulder,  // on a slope
    crows,
    divers,  // crows from above
    hail,
    bomb,
};

// What a level is drawn from.
struct Recipe {
    int from;       // the level that brings it
    int until = 0;  // the last one; 0: for ever
    Place place = Place::field;
    Danger danger = Danger::none;
    int count = 1;  // of what threatens
    Danger also = Danger::none;
    bool zone = false;  // bombs in place of rocks, or a home beside the gap
    bool wet = false;   // water in the gap: what lies in it saves nobody
};
const Recipe& recipeAfter(const Recipe* last, int number, Random& chance);

// Nothing when this draw didn't come out. `number` is from 1.
std::optional<Level> drawLevel(int number, const Recipe& recipe, Random& chance);

}  // namespace physics_drawing::line_rescue
