#pragma once
// For tests: a finger that writes.
#include "engine/device/input.h"
#include "engine/ui/canvas.h"
#include "engine/world/test_world.h"
#include "games/kit/test_play.h"
#include "games/literacy/stroke_font/stroke_font.h"

namespace literacy::stroke_font {

// The way is in the letter's own units, and so is the step that the finger makes in each frame.
inline void drawOn(const Object& letter, const std::vector<Vec2>& way, Vec2 beside = {0, 0}, float step = 8) {
    std::vector<Vec2> places;
    for (Vec2 point : evenly(way, step)) places.push_back(screenPoint(letter, point + beside));
    trace(places);
    letGo(1.0 / 60);
}

}  // namespace literacy::stroke_font
