#pragma once
// What a level is made of. The counter ends 4 below the middle; the octopus throws from the left.
#include "engine/base/json.h"

namespace reaction::crazy_sushi {

constexpr Vec2 throwPlace{-5.3f, -0.8f};

// A chopstick that turns about its middle.
struct Wheel {
    Vec2 at{0};
    float length = 3, speed = 60;  // degrees a second
    RECORD(at, length, speed)
};

struct Pour {
    Vec2 at{0};
    int balls = 1;
    RECORD(at, balls)
};

struct Level {
    bool mirrored = false;                 // the octopus stands on the right
    std::vector<std::vector<Vec2>> trays;  // each a bent line
    std::vector<Wheel> wheels;
    std::vector<Pour> pours;
    Vec2 aim{1, 0};  // a throw that wins; only tests read it

    // Everything is written down for an octopus on the left.
    Vec2 turned(Vec2 point) const { return {mirrored ? -point.x : point.x, point.y}; }
    RECORD(mirrored, trays, wheels, pours, aim)
};

}  // namespace reaction::crazy_sushi
