#pragma once
// A letter's picture, for engine/draw alone.
#include "engine/draw/pages.h"

constexpr int glyphSize = 64;        // pixels of a letter at size 1
constexpr int largeGlyphSize = 192;  // for those that are shown large
constexpr int glyphSpread = 16;      // how far its distances reach, so how wide an outline may be

struct Glyph {
    unsigned number = 0;
    void* font = nullptr;
    int size = glyphSize;
    uint32_t drawnFor = 0;                         // generation of the pages
    int width = 0, height = 0, left = 0, top = 0;  // in pixels; from its place on the baseline
    AtlasPages::Place place;
};

// Draws it on a page unless it stands there already.
void readyGlyph(const Glyph& glyph);
const Glyph& largeGlyph(const Glyph& glyph);
