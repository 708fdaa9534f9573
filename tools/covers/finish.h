#pragma once
// What makes a small cover readable at a glance.
#include "engine/draw/picture.h"

// For a game behind glasses. Its cover is seen without them, where pure blue and dim grey vanish on black.
void brighten(Pixels& cover);

// A round sticker with this picture, in the corner where it hides least.
void stickOn(Pixels& cover, const Pixels& emblem);
