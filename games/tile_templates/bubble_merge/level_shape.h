#pragma once
// The outlines of the board, as shapes.data has them.
#include "engine/base/json.h"
#include "engine/base/math.h"

namespace tile_templates::bubble_merge {

// clang-format off
enum class MCPLevelShapeType {
    Base, Tutorial, TopTriangles, HourGlass, Banana, Leaf, Crystal, Corners, CenterHole, CenterDiamond, Splited,
    SideTriangle,
};
// clang-format on

using Wall = std::vector<Vec2>;  // closed: its last point leads back to the first

// The floor within its walls.
struct Floor {
    std::vector<Wall> walls;  // the rim first, then the islands

    bool contains(Vec2 point) const;
    Vec2 closestWallPoint(Vec2 point) const;
    float roomAt(Vec2 point) const;  // to the nearest wall; below 0 outside
};

struct MCPLevelShape {
    // A gravity zone.
    struct Field {
        bool round = false;
        Vec2 at{0};    // the middle of a round one, else of its lower edge
        Vec2 size{1};  // of one that is not round
        float turn = 0;
        RECORD(round, at, size, turn)
    };

    MCPLevelShapeType type{};
    Wall corners;  // counter-clockwise
    Wall island;
    float rounding = 0.6f;  // how far from a corner its curve begins
    std::vector<Field> fields;
    RECORD(type, corners, island, rounding, fields)

    Floor floor() const;
};

}  // namespace tile_templates::bubble_merge
