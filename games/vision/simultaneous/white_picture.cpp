/*
 * Turns a picture into shades of white in two passes over its pixels: the first finds the mean
 * brightness, the second sets each pixel's grey by its brightness relative to that mean. Alpha
 * stays as it is.
 */
#include "games/vision/simultaneous/white_picture.h"

#include <algorithm>

namespace vision {

namespace {
constexpr float darkest = 0.2f;
constexpr float darkBelow = 0.35f, whiteFrom = 0.95f;  // of the picture's mean brightness

float lightOf(const uint8_t* pixel) { return 0.299f * pixel[0] + 0.587f * pixel[1] + 0.114f * pixel[2]; }
}  // namespace

Pixels whitened(const Picture& picture) {
    Pixels pixels = picture.pixels();
    auto& bytes = pixels.bytes;
    float sum = 0, solid = 0;
    for (size_t i = 0; i < bytes.size(); i += 4) {
        // Only fully opaque pixels count, so soft edges don't shift the mean.
        if (bytes[i + 3] < 255) continue;
        sum += lightOf(&bytes[i]);
        solid++;
    }
    // Both lower limits keep the divisions defined, for a picture without opaque pixels and for a
    // black one.
    const float mean = std::max(sum / std::max(solid, 1.0f), 1.0f);
    for (size_t i = 0; i < bytes.size(); i += 4) {
        const float full = pixels.premultiplied ? bytes[i + 3] : 255;
        const float light = full > 0 ? lightOf(&bytes[i]) * 255 / full / mean : 0;
        // A pixel at 0.65 of the mean gives (0.65 - 0.35) / 0.6 = 0.5, half white; from 0.95 on it
        // is fully white.
        const float white = std::clamp((light - darkBelow) / (whiteFrom - darkBelow), darkest, 1.0f);
        std::fill_n(&bytes[i], 3, uint8_t(white * full));
    }
    return pixels;
}

}  // namespace vision
