#pragma once

#include "tools/content/image.h"

// One picture over another, smoothly scaled and turned. `middle` counts from the lower picture's middle, y
// up; `turn` in degrees, counter-clockwise.
void paste(Image& onto, const Image& picture, glm::vec2 middle, glm::vec2 size, float turn = 0);
