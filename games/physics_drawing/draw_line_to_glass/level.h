#pragma once
// What a level is made of. It is 16 wide, and its tray reaches from side to side.
#include "engine/base/json.h"

namespace physics_drawing::draw_line_to_glass {

constexpr float trayHeight = -4.2f;
constexpr float toadHeight = 2.52f, toadWidth = 2.1f;  // with its glass

enum class Kind {
    wood,
    coals,   // what touches them turns into steam
    orange,  // loose: round
    plank,   // loose: long
    seesaw,  // loose, on a pin
    peg,     // round and firm
};
struct Thing {
    Kind kind = Kind::wood;
    Vec2 at{0}, size{1};
    float turn = 0;
    RECORD(kind, at, size, turn)
};

struct Level {
    Vec2 spout{0};
    Vec2 toad{0};        // where it stands
    bool hangs = false;  // on a thread, which is cut when the line is drawn
    std::vector<Thing> things;
    std::vector<Vec2> solution;  // a line that brings it the water
    RECORD(spout, toad, hangs, things, solution)
};

}  // namespace physics_drawing::draw_line_to_glass
