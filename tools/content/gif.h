#pragma once

#include "tools/content/image.h"

// Frames of one size, played over and over. Half-clear edges are blended with `behind`, since a GIF has none.
void writeGif(const std::vector<Image>& frames, float secondsEach, glm::vec3 behind, const std::string& path);
