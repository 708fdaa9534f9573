#pragma once
// Draws levels: a road from the duck to its tub, with what is to be overcome on it.
#include <optional>

#include "engine/base/random.h"
#include "games/physics_drawing/help_shower/level.h"

namespace physics_drawing::help_shower {

enum class Part {
    flat,
    slope,    // down
    rise,     // up
    step,     // a fall onto lower ground
    turn,     // the same, and back the other way
    pit,      // to be filled
    pond,     // filled already
    belt,     // carries along
    against,  // a belt that runs the wrong way
    seesaw,   // tips over when the duck comes across
    wind,     // lifts onto higher ground
    hole,     // a portal, whose other end lies behind a wall
};

// Each new part comes alone. Later ones join it to those that are known.
std::vector<Part> roadFor(int number, Random& chance);
bool bringsNews(int number);
// None when the road doesn't fit into the field.
std::optional<Level> drawLevel(const std::vector<Part>& road, Random& chance);

}  // namespace physics_drawing::help_shower
