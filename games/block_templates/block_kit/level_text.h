#pragma once
// Reading and writing the texts of levels.
#include <string>
#include <vector>

namespace block_templates {

// Blanks around a field don't count; anything else throws.
int numberIn(const std::string& token);
bool truthIn(const std::string& token);  // True or False, in any case

std::string stampOf(const std::string& text);  // a few signs that change with the text
std::string packEntry(const std::string& packId,
                      const std::vector<std::string>& levelFiles);  // of levels.data

}  // namespace block_templates
