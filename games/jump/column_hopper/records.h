#pragma once
// What the menu and the game store, for each colour set under keys of its own.
#include "games/kit/purse.h"

namespace jump::column_hopper {

std::string keyOf(const std::string& record);  // "Tokens": "VATokens" in the scenes VAMenu and VAGame

Purse tokens();

}  // namespace jump::column_hopper
