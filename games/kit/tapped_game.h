#pragma once
// For a game without places to tap.
//
//     if (running() && tappedGame()) bird->flap();
#include "core/tools/input_tool.h"
#include "engine/ui/pointer_events.h"

inline bool touchedGame() { return input.pointer.down; }
// By finger, or with one of the gamepad's four buttons.
inline bool tappedGame() { return InputTool::TapDown(); }
