#pragma once
// Draws levels: pins in all sorts of places, and what bars the way to them or opens it.
// touch_ball_test.cpp plays each drawn one in the game itself, keeps those that most hands win, and puts the
// easier ones first. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='TouchBall.DISABLED_WriteLevels'
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/touch_ball/level.h"

namespace physics_drawing::touch_ball {

enum class Piece {
    // Pins that a ball can reach
    shelf,
    tower,  // on a crate
    chained,
    hooked,
    circling,  // on a hook that goes round
    jumping,
    riding,  // on a slider
    // Pins in a cabinet, and what gets them out
    hatch,
    fan,
    cannon,
    door,
    portal,
    lateportal,  // it comes with a button
    bubble,
    flipper,
    // What is in the way
    wall,
    bomb,
    bumper,
    spinner,
    stoppable,  // a spinner with a button that stops it
    gate,
    shots,  // a cannon
    magnet,
    laser,
    draught,  // a fan that a button stops
};

struct Ingredient {
    int from;  // the level that brings it
    Piece piece;
};
const Ingredient& ingredientFor(int number, const Ingredient* last, Random& chance);

// Nothing when this draw didn't come out.
std::optional<Level> drawLevel(int number, const Ingredient& main, Random& chance);

}  // namespace physics_drawing::touch_ball
