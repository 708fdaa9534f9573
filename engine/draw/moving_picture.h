#pragma once
#include "engine/draw/picture.h"

// Like update(), for pictures that change many times a second: gives back the old pixels, whose room can take
// the next ones. New room for each would cost more than drawing a small picture.
Pixels replacePixels(Picture& picture, Pixels pixels);
