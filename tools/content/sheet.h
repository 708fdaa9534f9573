#pragma once

#include <string>
#include <vector>

// Lays all pictures whose name contains one of the words side by side, and prints the names in that order.
void writeSheet(const std::string& content, const std::string& path, const std::vector<std::string>& words);
