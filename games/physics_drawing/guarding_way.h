#pragma once
// For makers of levels: lines that keep off what comes from above.
#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/base/math.h"

namespace physics_drawing {

using Way = std::vector<Vec2>;

// From the left over what stands there.
inline Way arch(float left, float right, float from, float height) {
    constexpr int pieces = 10;
    constexpr float squareness = 0.7f;  // 1: half an ellipse
    Way way;
    for (int i = 0; i <= pieces; i++) {
        const float angle = radians(180 - 180 * float(i) / pieces);
        const float x = std::cos(angle), y = std::max(std::sin(angle), 0.0f);
        way.push_back(
            {(left + right) / 2 + (right - left) / 2 * std::copysign(std::pow(std::abs(x), squareness), x),
             from + height * std::pow(y, squareness)});
    }
    return way;
}

// Along below it from `begin` to the right, and back over its head.
inline Way loop(float begin, float left, float right, float from, float height) {
    Way way{{begin, from}}, over = arch(left, right, from, height);
    way.insert(way.end(), over.rbegin(), over.rend());
    return way;
}

// Lies below what falls into it.
inline Way bowl(float middle, float half, float bottom, float height) {
    return {{middle - half - 0.3f, bottom + height},
            {middle - half, bottom},
            {middle + half, bottom},
            {middle + half + 0.3f, bottom + height}};
}

}  // namespace physics_drawing
