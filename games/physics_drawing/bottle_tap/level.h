#pragma once
// What a level is made of. Its field is 20 wide; things stand on a floor at its lower edge, or on boards.
#include "engine/base/json.h"

namespace physics_drawing::bottle_tap {

constexpr float floorHeight = -5;

struct Bottle {
    Vec2 at{0};
    float turn = 0;    // of its neck from upright, counter-clockwise; a can's lid only leans to that side
    bool can = false;  // never bursts
    RECORD(at, turn, can)
};

struct Board {
    Vec2 at{0}, size{0};
    RECORD(at, size)
};

// Leads caps from one place to another.
struct Whirl {
    Vec2 from{0}, to{0};
    RECORD(from, to)
};

struct Level {
    std::vector<Bottle> bottles;
    std::vector<Vec2> stars;
    std::vector<Board> boards;
    std::vector<Whirl> whirls;
    std::vector<int> solution;  // bottles that win it when they are tapped in this order
    RECORD(bottles, stars, boards, whirls, solution)
};

}  // namespace physics_drawing::bottle_tap
