#pragma once
// What a level is made of. It is 16 wide, and its ground reaches from side to side.
#include "engine/base/json.h"

namespace physics_drawing::save_my_pet {

constexpr float groundHeight = -3;
constexpr float pupHeight = 1.74f;

struct Pup {
    Vec2 at{0};
    bool hangs = false;  // on a balloon, which lets it down slowly
    RECORD(at, hangs)
};

struct Hive {
    Vec2 at{0};
    int bees = 3;
    float delay = 2;  // seconds before each
    RECORD(at, bees, delay)
};

enum class Kind {
    earth,
    glass,   // breaks when something lands on it
    water,   // lines sink in it
    embers,  // bear lines, and burn pups and bees
    thorns,  // prick pups
};
struct Thing {
    Kind kind = Kind::earth;
    Vec2 at{0}, size{1};
    float turn = 0;
    RECORD(kind, at, size, turn)
};

// A gap in the ground with something in it.
struct Pit {
    Kind kind = Kind::water;
    float at = 0, width = 3;
    RECORD(kind, at, width)
};

struct Level {
    std::vector<Pup> pups;
    std::vector<Hive> hives;
    std::vector<Pit> pits;  // from left to right
    std::vector<Thing> things;
    float seconds = 9;           // to be survived
    std::vector<Vec2> solution;  // a line that saves them all
    RECORD(pups, hives, pits, things, seconds, solution)
};

}  // namespace physics_drawing::save_my_pet
