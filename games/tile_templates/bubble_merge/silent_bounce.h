#pragma once
#include "games/tile_templates/tile_kit/bounces.h"

namespace tile_templates::bubble_merge {

// Here a hit shows by sparks and sounds: a bounce that changed a thing's size would move its collider too.
inline JuicyBounce MCPJuicyBounce() { return {.scales = false}; }

}  // namespace tile_templates::bubble_merge
