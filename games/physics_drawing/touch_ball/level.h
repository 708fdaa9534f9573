#pragma once
// What a level is made of. Its field is 20 wide, with the sling at the left; below it is milk, into which
// everything falls in the end.
#include "engine/base/json.h"

namespace physics_drawing::touch_ball {

constexpr int levelCount = 250;
constexpr Vec2 fieldEnd{9.6f, 4.1f};     // the upper right corner; buttons lie above it
constexpr Vec2 clockCorner{6.2f, 2.5f};  // the course clock lies beyond

enum class Hold {
    none,     // it stands
    hook,     // it hangs from a hook that a knock brings down
    chain,    // it hangs from the wall
    jumping,  // it jumps between two places
};
struct Pin {
    Vec2 at{0};
    Hold hold = Hold::none;
    Vec2 to{0};       // where it jumps; a hook circles as far to the side and up
    int helper = -1;  // the thing that brings it down, where no ball can get
    RECORD(at, hold, to, helper)
};

enum class Kind {
    board,
    crate,   // a box that can be knocked over
    bomb,    // ends the level
    bumper,  // throws the ball back
    bubble,  // carries it up until it is tapped
    button,  // switches its target
    cannon,
    laser,  // spends the ball
    magnet,
    portal,   // leads to another one
    flipper,  // a tap throws up what lies on it
    fan,
    spinner,  // a bar that turns
    slider,   // a board that swings between two places
    gate,     // a board that keeps opening
    hatch,    // a board that a button takes away
};
// What a button does to its target.
enum class Switch { animStart, objDisappear, animStop, cannonStart, fanStart, fanStop, objAppear };

struct Thing {
    Kind kind = Kind::board;
    Vec2 at{0};
    Vec2 size{0};  // of boards, of a laser's beam and a fan's wind
    float turn = 0;
    Vec2 to{0};       // the other place of a slider or portal
    int target = -1;  // of a button
    Switch does = Switch::objDisappear;
    RECORD(kind, at, size, turn, to, target, does)
};

struct Level {
    std::vector<Pin> pins;
    std::vector<Thing> things;
    int balls = 3;
    RECORD(pins, things, balls)
};

}  // namespace physics_drawing::touch_ball
