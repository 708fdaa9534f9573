#pragma once

#include "tools/content/content_file.h"

// An .mp4 of several shots, with captions, narration and music. content/README.md tells the fields.
void makeFilm(Fields& film, const std::string& content, const std::string& path);
