#pragma once

#include <string>

// Pictures that come from installed packages, put into a folder under readable names.
void nameEmoji(const std::string& packages, const std::string& folder);
void drawIcons(const std::string& packages, const std::string& folder);
