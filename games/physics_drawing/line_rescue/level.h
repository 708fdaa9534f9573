#pragma once
// What a level is made of. It is 16 wide, and its ground reaches from side to side.
#include "engine/base/json.h"

namespace physics_drawing::line_rescue {

constexpr float groundHeight = -3;
constexpr float heroHeight = 1.74f;

// Who is to be saved.
struct Hero {
    Vec2 at{0};
    bool goat = false;   // or the boy
    bool hangs = false;  // on a thread, until the line is drawn
    Vec2 walk{0};        // speed with which it sets off then
    RECORD(at, goat, hangs, walk)
};

enum class Kind {
    paper,   // bears all
    thorns,  // prick
    rock,    // falls and rolls
    bomb,    // must not get near the hero
    crow,    // flies straight on
    cloud,   // hails
    water,   // swallows whoever falls in, with all that lies around him
};
struct Thing {
    Kind kind = Kind::paper;
    Vec2 at{0}, size{1};
    float turn = 0;
    Vec2 push{0};  // a crow's speed, or the force that throws a rock
    RECORD(kind, at, size, turn, push)
};

// A gap in the ground, full of thorns or water.
struct Pit {
    float at = 0, width = 3;
    bool wet = false;
    RECORD(at, width, wet)
};

// Where the hero has to get, or where no bomb may.
struct Zone {
    Vec2 at{0}, size{2};
    bool home = false;
    RECORD(at, size, home)
};

struct Level {
    std::string question;  // what is to be done
    Hero hero;
    std::vector<Pit> pits;  // from left to right
    std::vector<Thing> things;
    std::optional<Zone> zone;
    std::vector<Vec2> solution;  // a line that saves the hero
    RECORD(question, hero, pits, things, zone, solution)
};

}  // namespace physics_drawing::line_rescue
