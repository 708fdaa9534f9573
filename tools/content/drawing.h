#pragma once

#include "tools/content/content_file.h"
#include "tools/content/image.h"

// A picture described by a few shapes, drawn one over the other. content/README.md tells the fields.
struct Drawing {
    Image image{0, 0};
    glm::vec4 border{0};    // left, bottom, right, top: what a sliced picture never stretches
    glm::vec4 margin{0};    // likewise: how far edge and shadow reach beyond the rectangle
    glm::vec2 pivot{0.5f};  // of the rectangle
};

Drawing draw(Fields picture);
