#pragma once
// Draws levels: first a line that saves the pups, then the land around it. The game's test plays each in the
// game itself, and keeps those that most hands win and an idle one loses. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='SaveMyPet.DISABLED_WriteLevels'
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/save_my_pet/level.h"

namespace physics_drawing::save_my_pet {

constexpr int levelCount = 90;

enum class Place {
    meadow,   // nothing but ground
    mound,    // on a block
    steps,    // and another pup beside it
    floors,   // one above the other
    hollow,   // between two blocks
    pane,     // the same, under glass
    corner,   // beside one
    roof,     // under one that is open at both sides
    cave,     // or at one
    pillar,   // on a narrow one
    island,   // in the middle of a pit
    towers,   // two pups on both sides of one
    falling,  // from a balloon into a pit
    ice,      // the same, onto glass
    twins,    // into two of them
    gorge,    // between two blocks
    raft,     // into a pit that no line can span
    plate,    // over one, on glass
    brink,    // beside another pup
    slide,    // down a slope into a pit
};

// What a level is drawn from.
struct Recipe {
    int from;       // the level that brings it
    int until = 0;  // the last one; 0: for ever
    Place place = Place::meadow;
    int pups = 1, hives = 1;
    Kind pit = Kind::water;
};
const Recipe& recipeAfter(const Recipe* last, int number, Random& chance);

// Nothing when this draw didn't come out. `number` is from 1.
std::optional<Level> drawLevel(int number, const Recipe& recipe, Random& chance);

}  // namespace physics_drawing::save_my_pet
