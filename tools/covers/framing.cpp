/*
 * Finds the busy part of a picture and cuts it out at another size. A pixel counts as an edge when
 * its colour jumps sharply to the right or downwards. liveliestPart counts edges by column and
 * row, drops the strays and fits a frame of the wanted shape around the rest. cutOut then samples
 * such a frame, and detailOf counts the edges of a whole picture for comparison.
 */
#include "tools/covers/framing.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace {
constexpr int sharpStep = 40;        // in one channel, over two pixels; skies and hills stay below it
constexpr float strayShare = 0.02f;  // of the edges may lie outside on each side
constexpr float air = 1.14f;         // around what was found
constexpr float closest = 1.9f;      // any nearer, and the game is no longer known again

bool onEdge(const Pixels& picture, int x, int y) {
    // The last two columns and rows have no neighbour at that distance and count as plain. x and y
    // must not be negative.
    if (x + 2 >= picture.width || y + 2 >= picture.height) return false;
    const uint8_t *here = picture.at(x, y), *right = picture.at(x + 2, y), *below = picture.at(x, y + 2);
    for (int channel = 0; channel < 3; channel++)
        if (std::abs(here[channel] - right[channel]) > sharpStep ||
            std::abs(here[channel] - below[channel]) > sharpStep)
            return true;
    return false;
}

// The first and the last place, without the strays.
std::pair<float, float> extent(std::vector<int> counts) {
    // After this each place holds the number of edges up to and including it, rising steadily, as
    // lower_bound needs.
    std::partial_sum(counts.begin(), counts.end(), counts.begin());
    // Without edges the whole length is taken; otherwise both ends would come out as 0.
    if (counts.back() == 0) return {0, counts.size()};
    // With 100 edges the extent runs from where the count reaches 2 to where it reaches 98.
    auto reach = [&](float share) {
        return float(std::lower_bound(counts.begin(), counts.end(), share * counts.back()) - counts.begin());
    };
    return {reach(strayShare), reach(1 - strayShare)};
}

// How much of a pixel lies inside a rectangle with round corners.
float inside(Vec2 pixel, Vec2 size, float corner) {
    // How far the pixel lies outside the rectangle left when `corner` is taken off each side. Only
    // near the round corners are both parts above 0.
    Vec2 beyond = glm::max(glm::abs(pixel - size * 0.5f) - (size * 0.5f - corner), Vec2(0));
    // The inner part has to be answered separately: with a corner of 0 the formula would give 0.5
    // there, and the whole picture would be half clear.
    return beyond == Vec2(0) ? 1 : std::clamp(corner - glm::length(beyond) + 0.5f, 0.f, 1.f);
}
}  // namespace

int detailOf(const Pixels& picture) {
    int edges = 0;
    for (int y = 0; y < picture.height; y++)
        for (int x = 0; x < picture.width; x++) edges += onEdge(picture, x, y);
    return edges;
}

// The edges are counted relative to `within`, whose offset is added back only in the result.
// `aspect` is width divided by height.
Cut liveliestPart(const Pixels& picture, Cut within, float aspect) {
    std::vector<int> columns(size_t(within.width)), rows(size_t(within.height));
    for (size_t y = 0; y < rows.size(); y++)
        for (size_t x = 0; x < columns.size(); x++)
            if (onEdge(picture, int(within.left) + int(x), int(within.top) + int(y))) columns[x]++, rows[y]++;
    auto [left, right] = extent(columns);
    auto [top, bottom] = extent(rows);

    // The widest frame of this shape that fits: for 400 by 200 and an aspect of 1 it is 200.
    float widest = std::min(within.width, within.height * aspect);
    // Both directions are compared as widths, and the larger one gets the air. In that example,
    // edges spread over 50 by 40 ask for 57, but the limit on closeness raises this to about 105.
    float width = std::clamp(std::max(right - left, (bottom - top) * aspect) * air, widest / closest, widest);
    float height = width / aspect;
    // Centres the frame on the edges, then pushes it back inside. The outer max holds it at 0 if
    // rounding makes the size a trifle larger than the room.
    auto place = [](float middle, float size, float room) {
        return std::max(std::min(middle - size / 2, room - size), 0.f);
    };
    return {within.left + place((left + right) / 2, width, within.width),
            within.top + place((top + bottom) / 2, height, within.height), width, height};
}

// Averages 16 samples for each pixel made, spread evenly over the area it stands for. The two
// scales are independent, so a part of another shape is stretched.
Pixels cutOut(const Pixels& picture, Cut part, int width, int height, float corner) {
    constexpr int samples = 4;  // each way, for one pixel
    Pixels made(width, height);
    for (int y = 0; y < height; y++)
        for (int x = 0; x < width; x++) {
            glm::ivec3 sum(0);
            for (int i = 0; i < samples * samples; i++) {
                Vec2 at = Vec2(x, y) + (Vec2(i % samples, i / samples) + 0.5f) / float(samples);
                // Places outside the picture take its nearest border pixel, so a part may reach
                // beyond it.
                const uint8_t* from = picture.at(
                    std::clamp(int(part.left + at.x * part.width / width), 0, picture.width - 1),
                    std::clamp(int(part.top + at.y * part.height / height), 0, picture.height - 1));
                sum += glm::ivec3(from[0], from[1], from[2]);
            }
            uint8_t* to = made.at(x, y);
            // Integer sums reach at most 16 * 255 = 4080, so the mean always fits a byte.
            for (int channel = 0; channel < 3; channel++)
                to[channel] = uint8_t(sum[channel] / (samples * samples));
            // The alpha comes from the round corners alone; that of the source is ignored, and the
            // colours aren't multiplied by it.
            to[3] = uint8_t(255 * inside(Vec2(x, y) + 0.5f, Vec2(width, height), corner));
        }
    return made;
}
