#pragma once
// Finds what matters in a picture of a game, and cuts it out.
#include "engine/draw/picture.h"

struct Cut {
    float left = 0, top = 0, width = 0, height = 0;  // pixels
};

// How much there is to see: the number of pixels on sharp edges.
int detailOf(const Pixels& picture);

// The part of `within`, of this width to height, that holds nearly all of the edges.
Cut liveliestPart(const Pixels& picture, Cut within, float aspect);

// That part, scaled down, with round corners.
Pixels cutOut(const Pixels& picture, Cut part, int width, int height, float corner);
