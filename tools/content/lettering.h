#pragma once

#include "tools/content/image.h"

struct Lettering {
    float size = 64;
    glm::vec4 fill{0.36f, 0.23f, 0.12f, 1};
    glm::vec4 outline{0};  // clear: none
    float widest = 0;      // where lines break; 0: only at line ends
};

// Centred lines in the textbook face, on a clear picture that just holds them.
Image drawText(const std::string& text, const Lettering& look);
