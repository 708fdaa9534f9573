#pragma once
// Reading and writing the texts of levels.
#include <functional>
#include <string>

#include "engine/base/random.h"

namespace block_templates {

// Blanks around a field don't count; anything else throws.
int numberIn(const std::string& token);
bool truthIn(const std::string& token);  // True or False, in any case

std::string stampOf(const std::string& text);  // a few signs that change with the text

// levels.data is its heading and an entry for each pack. A pack is named after its bundle, and its levels are
// made in order from a source of chance of its own, so that other packs don't change with it.
inline constexpr const char* levelsHeading =
    "# Written by level_maker.cpp; level_data.h explains the texts.\n";
using LevelMaking = std::function<std::string(const std::string& packId, int index, Random& random)>;
std::string packEntry(const std::string& bundle, int number, int levels, const LevelMaking& makeLevel);

}  // namespace block_templates
