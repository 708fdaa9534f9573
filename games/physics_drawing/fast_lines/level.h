#pragma once
#include "engine/base/json.h"
#include "engine/base/math.h"

namespace physics_drawing::fast_lines {

// What stands in a level, in units of the world, and strokes that win it.
struct Level {
    bool truck = false;  // a vehicle that sets off at once, in place of a ball that waits
    Vec2 rider{0}, goal{0};
    std::vector<Vec4> ledges;  // middle, width and height
    std::vector<Vec2> thorns;  // their feet
    std::vector<std::vector<Vec2>> ways;
    RECORD(truck, rider, goal, ledges, thorns, ways)
};

}  // namespace physics_drawing::fast_lines
