#pragma once
// What needn't be drawn, since something that is drawn later hides it.
#include <functional>

#include "engine/draw/picture.h"

// Nothing shines through it. Known of large pictures that have been drawn.
bool isOpaque(const Picture& picture);

// Whether canvases hide all that the cameras show on the screen.
inline std::function<bool()> worldIsHidden;

// For a page that is about to cover the world and will stay for long. What drawing the world took makes room
// for the page's pictures.
void letGoOfWorld();
