#pragma once
// Between the screen and a flat world that the main camera looks at straight on.
#include "engine/device/input.h"
#include "engine/draw/camera.h"

inline Vec2 pointInWorld(Vec2 screenPoint) { return flat(mainCamera()->fromScreen(deep(screenPoint))); }
inline Vec2 pointerInWorld() { return pointInWorld(input.pointer.position); }

// These hold for any camera.
inline Vec2 pointOnScreen(Vec3 worldPoint) { return flat(mainCamera()->toScreen(worldPoint)); }
inline Vec2 pointOnScreen(Vec2 worldPoint) { return pointOnScreen(deep(worldPoint)); }
