#pragma once
// What the menu and the game store, for each colour set under keys of its own.
#include <string>

namespace jump::column_hopper {

std::string keyOf(const std::string& record);  // "Tokens": "VATokens" in the scenes VAMenu and VAGame

int tokens();
void addTokens(int count);

}  // namespace jump::column_hopper
