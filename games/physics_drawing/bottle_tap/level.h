#pragma once
// What a level is made of. Its field is 20 wide; things stand on a floor at its lower edge, or on boards.
#include "engine/base/json.h"

namespace physics_drawing::bottle_tap {

constexpr float floorHeight = -5;

struct Bottle {
    Vec2 at{0};
    float turn = 0;    // of its neck from upright, counter-clockwise; a can's lid only leans to that side
    float swing = 0;   // it leans so far to both sides, again and again
    bool can = false;  // never bursts
    RECORD(at, turn, swing, can)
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

// A tap that wins the level, together with those before and after it.
struct Tap {
    int bottle = 0;
    float lean = 0;  // how far a swinging one should lean by then
    RECORD(bottle, lean)
};

struct Level {
    std::vector<Bottle> bottles;
    std::vector<Vec2> stars;
    std::vector<Board> boards;
    std::vector<Whirl> whirls;
    std::vector<Tap> solution;
    bool shown = false;  // a hand shows the solution, since something is new
    RECORD(bottles, stars, boards, whirls, solution, shown)
};

}  // namespace physics_drawing::bottle_tap
