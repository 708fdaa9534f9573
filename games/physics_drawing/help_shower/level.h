#pragma once
// What a level is made of.
#include "engine/base/json.h"

namespace physics_drawing::help_shower {

constexpr int levelCount = 70, levelsInChapter = 10;

enum class Kind {
    duck,
    tub,
    ledge,
    pond,
    seesaw,
    belt,
    fan,
    portal,  // two by two: in the first, out of the second
};
struct Piece {
    Kind kind = Kind::ledge;
    Vec2 at{0};
    Vec2 size{0};  // of what has none by nature; for a fan that of its wind
    float turn = 0;
    float power = 0;  // of a belt, below 0 to the left; of a fan
    RECORD(kind, at, size, turn, power)
};

struct Level {
    std::vector<Piece> pieces;
    std::vector<Vec2> way;  // from the duck to its tub
    float view = 10;        // half the height that is seen; the shower hangs in from above
    RECORD(pieces, way, view)
};

}  // namespace physics_drawing::help_shower
