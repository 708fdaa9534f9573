#pragma once
#include <vector>

#include "engine/base/math.h"

namespace literacy::stickers {

// Middles for things of these sizes, anywhere in the area. They lie `apart` at least, and the things don't
// overlap; where there is no such place, it is the freest that was found.
std::vector<Vec2> scatter(const std::vector<Vec2>& sizes, Bounds2D area, float apart);

}  // namespace literacy::stickers
