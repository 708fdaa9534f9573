#pragma once
// A way through points, straight from one to the next.
#include <vector>

#include "engine/base/math.h"

float lengthOf(const std::vector<Vec2>& way);
Vec2 pointAlong(const std::vector<Vec2>& way, float distance);
// The same way in even steps no longer than `step`, with both ends.
std::vector<Vec2> evenly(const std::vector<Vec2>& way, float step);
