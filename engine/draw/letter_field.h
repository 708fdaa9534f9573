#pragma once
// A letter as distances to its edge: sharp at any size, and wider for outlines. For engine/draw alone.
#include <cstdint>
#include <vector>

struct FT_Outline_;

struct LetterField {
    int width = 0, height = 0, left = 0, top = 0;  // in pixels; from the letter's place on the baseline
    std::vector<uint8_t> distances;  // from the top; 0 far outside, 255 far inside; none for a space
};

// Measured from the curves themselves, up to `spread` pixels. FreeType can do so too, but takes 5 ms for a
// Chinese sign; distances taken from a drawn letter are quick, but make large curves wobble.
LetterField letterField(FT_Outline_& outline, int spread);
