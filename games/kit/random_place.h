#pragma once
// Any point of a rectangle, evenly, and any of two sides.
#include "engine/base/random.h"

inline Vec2 randomIn(const Bounds2D& area) {
    return {randomFloat(area.min.x, area.max.x), randomFloat(area.min.y, area.max.y)};
}
inline Vec2 randomWithin(Vec2 reach) { return randomIn({-reach, reach}); }  // to each side of 0, 0
inline float eitherWay() { return randomChance(0.5f) ? 1.0f : -1.0f; }
