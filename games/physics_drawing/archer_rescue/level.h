#pragma once
// What a level is made of. Its field is 20 wide, with the bow at the left; the sand begins at its lower edge.
#include "engine/base/json.h"

namespace physics_drawing::archer_rescue {

constexpr float sandHeight = -4.9f;
constexpr Vec2 bowPlace{-7.6f, -2.4f};

// Hangs below a kite, and falls onto a cushion.
struct Friend {
    Vec2 at{0};
    float rope = 3;
    RECORD(at, rope)
};

enum class Kind {
    wall,
    sheep,      // runs away
    crate,      // bursts, and pushes what is near
    bird,       // flies to and fro
    windmill,   // its sails turn
    dispenser,  // shoots an arrow of its own
    teleport,   // the bow goes there
};
struct Thing {
    Kind kind = Kind::wall;
    Vec2 at{0};
    Vec2 size{0};    // of a wall; for a bird the way that it flies
    float turn = 0;  // of a dispenser's arrow
    RECORD(kind, at, size, turn)
};

// One shot that wins the level, together with the others: at a friend's rope, or at a thing.
struct Shot {
    int rope = -1, thing = -1;
    float part = 0.5f;  // of the rope, from below
    RECORD(rope, thing, part)
};

struct Level {
    std::vector<Friend> friends;
    std::vector<Thing> things;
    int arrows = 5;
    std::vector<Shot> solution;
    RECORD(friends, things, arrows, solution)
};

}  // namespace physics_drawing::archer_rescue
