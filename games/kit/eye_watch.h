#pragma once
// Behind coloured glasses, what moves, appears or flashes together with a thing for one eye shows the other
// eye where that thing is. This finds it while a game is played.
#include <string>
#include <vector>

#include "engine/base/math.h"
#include "engine/draw/eyes.h"

// Something that the child sees, in game pixels.
struct SeenThing {
    Ref<Component> part;
    Eye eye;
    Bounds2D place;
    Vec3 inWorld{0};  // its middle; 0 on a canvas
};
std::vector<SeenThing> shownThings();

bool isNamed(const std::string& path, const std::vector<std::string>& names);  // the object, or one above it

// What was found since watchEyes() in the scene that stands, a line for each. `forBoth` as in eyeFaults().
std::string eyeCompanions(const std::vector<std::string>& forBoth = {});
