#pragma once
// A way through points, straight from one to the next.
#include <vector>

#include "engine/base/math.h"

float lengthOf(const std::vector<Vec2>& way);
Vec2 pointAlong(const std::vector<Vec2>& way, float distance);
// The same way in even steps no longer than `step`, with both ends.
std::vector<Vec2> evenly(const std::vector<Vec2>& way, float step);

struct Rounding {
    float reach = 0;         // from a corner to where its bend begins
    float mostOfLeg = 0.5f;  // that a bend takes of a short leg
    int steps = 10;          // in a bend
    bool closed = false;     // the last point leads back to the first, and both are corners
};
std::vector<Vec2> withRoundCorners(const std::vector<Vec2>& corners, Rounding how);
