#pragma once

#include <string>
#include <vector>

// Single files that the content server hands out, put together from made pictures and sounds. See
// content/README.md.
void makeServed(const std::string& list, const std::string& content, const std::string& folder);
