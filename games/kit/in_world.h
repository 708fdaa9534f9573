#pragma once
// From the screen into a flat world that the main camera looks at straight on.
#include "engine/device/input.h"
#include "engine/draw/camera.h"

inline Vec2 pointInWorld(Vec2 screenPoint) { return flat(mainCamera()->fromScreen(deep(screenPoint))); }
inline Vec2 pointerInWorld() { return pointInWorld(input.pointer.position); }
