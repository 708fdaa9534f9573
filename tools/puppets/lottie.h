#pragma once
// A jointed flat figure in one of its poses, as a vector animation. content/README.md tells the fields.
#include <nlohmann/json.hpp>

#include "tools/content/content_file.h"

nlohmann::ordered_json animate(Fields& puppet, Fields pose);
