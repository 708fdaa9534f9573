#pragma once
// Directions in the plane as angles in degrees: 0 is to the right, 90 up.
#include "engine/base/math.h"

inline float angleOf(Vec2 way) { return degrees(std::atan2(way.y, way.x)); }
inline Vec2 wayAt(float angle) { return {std::cos(radians(angle)), std::sin(radians(angle))}; }
