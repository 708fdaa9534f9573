#pragma once
// What the child plays with, for games that start, steer or begin again differently then.
#include "core/state/game_static.h"
#include "core/tools/utility_tool.h"

inline bool withPad() { return GameStatic::InputModel == InputModel::Gamepad; }
inline bool inHeadset() { return UtilityTool::ScenesUtility::IsVR(); }
