/*
 * Gives finished covers their last touches, directly in their pixels. brighten lifts dark tones
 * and shifts blue towards sky blue. stickOn asks quietestCorner for the corner with the fewest
 * sharp edges, then lays a rimmed paper disc and the emblem over the cover there, with smooth
 * borders.
 */
#include "tools/covers/finish.h"

#include <algorithm>
#include <cmath>

#include "tools/covers/framing.h"

namespace {
constexpr float darkLift = 0.72f;              // an exponent: black and full colours stay
constexpr Vec3 addedToBlue{0.2f, 0.48f, 0};    // makes it the blue of the sky
constexpr int stickerSize = 128, margin = 12;  // pixels
constexpr float emblemSize = 92, rimWidth = 6;
constexpr Vec3 paper{255, 250, 240}, rim{255, 171, 46};

Vec3 colourOf(const uint8_t* pixel) { return Vec3(pixel[0], pixel[1], pixel[2]); }

void paint(uint8_t* pixel, Vec3 colour) {
    // Only the upper end is limited, so colours must not be negative. Without the limit, a value
    // above 255 would not fit the byte.
    for (int channel = 0; channel < 3; channel++) pixel[channel] = uint8_t(std::min(colour[channel], 255.f));
}

// The sticker's upper left.
glm::ivec2 quietestCorner(const Pixels& cover) {
    // The cover must be at least 152 pixels each way, 128 for the sticker and 12 on both sides, or
    // the corners lie outside it.
    const int right = cover.width - margin - stickerSize, low = cover.height - margin - stickerSize;
    const glm::ivec2 corners[] = {{margin, margin}, {right, margin}, {margin, low}, {right, low}};
    // Each corner is cut out at its own size and its edges are counted. On a tie the first in the
    // list wins, so a plain cover gets its sticker in the upper left.
    return *std::ranges::min_element(corners, {}, [&](glm::ivec2 corner) {
        Cut under{float(corner.x), float(corner.y), stickerSize, stickerSize};
        return detailOf(cutOut(cover, under, stickerSize, stickerSize, 0));
    });
}

// The emblem over `ground` at one of the sticker's pixels, which counts from its middle.
Vec3 emblemOver(Vec3 ground, const Pixels& emblem, Vec2 pixel) {
    constexpr int samples = 3;  // each way
    const Vec2 size(emblem.width, emblem.height);
    Vec3 sum(0);
    for (int i = 0; i < samples * samples; i++) {
        // Offsets of -1/3, 0 and 1/3 around the middle of the pixel.
        Vec2 within = (Vec2(i % samples, i / samples) + 0.5f) / float(samples) - 0.5f;
        // The longer side of the emblem spans 92 pixels and the shape is kept: with 184 pixels
        // across, one step on the sticker is two in the emblem.
        Vec2 at = size * 0.5f + (pixel + within) * (std::max(size.x, size.y) / emblemSize);
        // Beside the emblem the ground shows through; these samples still count, which softens its
        // border.
        if (at.x < 0 || at.y < 0 || at.x >= size.x || at.y >= size.y) {
            sum += ground;
            continue;
        }
        const uint8_t* from = emblem.at(int(at.x), int(at.y));
        float alpha = from[3] / 255.f;
        // Premultiplied colours already contain their alpha; applying it twice would darken the
        // half-clear edges.
        sum += ground * (1 - alpha) + colourOf(from) * (emblem.premultiplied ? 1 : alpha);
    }
    return sum / float(samples * samples);
}
}  // namespace

void brighten(Pixels& cover) {
    for (int y = 0; y < cover.height; y++)
        for (int x = 0; x < cover.width; x++) {
            // Raises dark tones most: 64 becomes about 94, while 0 and 255 stay.
            Vec3 colour = glm::pow(colourOf(cover.at(x, y)) / 255.f, Vec3(darkLift));
            // Only the blue that exceeds both red and green counts. Pure blue turns into (51, 122,
            // 255); grey has no excess and keeps its hue.
            colour += addedToBlue * std::max(colour.z - std::max(colour.x, colour.y), 0.f);
            paint(cover.at(x, y), colour * 255.f);
        }
}

void stickOn(Pixels& cover, const Pixels& emblem) {
    constexpr float radius = stickerSize / 2.f;
    const glm::ivec2 corner = quietestCorner(cover);
    for (int y = 0; y < stickerSize; y++)
        for (int x = 0; x < stickerSize; x++) {
            const Vec2 pixel = Vec2(x, y) + 0.5f - radius;
            // Full up to one pixel before `reach`, then falling to 0 at it, which smooths both
            // circles.
            auto within = [&](float reach) { return std::clamp(reach - glm::length(pixel), 0.f, 1.f); };
            uint8_t* to = cover.at(corner.x + x, corner.y + y);
            // Paper up to a radius of 58, then the rim out to 64. The disc is mixed with the cover
            // first and the emblem goes on top.
            Vec3 disc = glm::mix(rim, paper, within(radius - rimWidth));
            paint(to, emblemOver(glm::mix(colourOf(to), disc, within(radius)), emblem, pixel));
        }
}
