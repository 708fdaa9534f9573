#pragma once
// What the menu and the game share: their records, stored for each colour set under keys of its own, and
// arrows.
#include "engine/device/input.h"
#include "games/kit/purse.h"

namespace jump::column_hopper {

std::string keyOf(const std::string& record);  // "Tokens": "VATokens" in the scenes VAMenu and VAGame

Purse tokens();

// 1: the right arrow of the keyboard or gamepad was pressed, -1: the left one.
int arrowDown(const Input& now = input);

}  // namespace jump::column_hopper
