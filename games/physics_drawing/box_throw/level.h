#pragma once
// What a level is made of. All stands in one plane of the room, 12.8 wide, with the place to throw from at
// the left.
#include "engine/base/json.h"

namespace physics_drawing::box_throw {

constexpr float floorHeight = -3.1f;
constexpr Vec2 throwPlace{-3.3f, -0.1f};  // where a ball is best set down

enum class Kind {
    carton,   // a closed one
    board,    // fixed to the wall, maybe aslant
    cushion,  // throws the ball back
    fan,      // lifts it
    button,   // opens the flap at `to` for a moment
};
struct Thing {
    Kind kind = Kind::carton;
    Vec2 at{0};      // its middle; of a fan and a button the foot
    Vec2 size{0};    // of a button's flap
    float turn = 0;  // also of a button's flap
    Vec2 to{0};
    RECORD(kind, at, size, turn, to)
};

struct Level {
    Vec2 box{0};     // the middle of the open one's bottom
    float size = 1;  // of the box
    std::vector<Thing> things;
    Vec2 pull{0};  // from the ball back to where the finger lets go: wins it
    RECORD(box, size, things, pull)
};

}  // namespace physics_drawing::box_throw
