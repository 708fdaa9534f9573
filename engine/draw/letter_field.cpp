/*
 * Turns a letter's outline into a grid of bytes that tell how far each pixel is from the edge. Pen
 * flattens the curves that FreeType walks through, Clipper merges overlapping strokes, and Grid
 * takes in each edge of the result. An edge lowers the distances of the pixels near it and marks
 * where it crosses a row; from both, distances() makes the bytes at the end.
 */
#include "engine/draw/letter_field.h"

#include <ft2build.h>
#include FT_OUTLINE_H

#include <algorithm>
#include <polyclipping/clipper.hpp>

#include "engine/base/math.h"

namespace {
constexpr float finer = 1024;       // Clipper counts in whole numbers
constexpr float tolerance = 0.04f;  // pixels by which straight pieces may leave a curve

// Follows a letter's curves in short straight pieces.
struct Pen {
    ClipperLib::Paths paths;
    Vec2 at{0};

    // FreeType's outlines count in 64ths of a pixel.
    static Vec2 pixels(const FT_Vector* point) { return Vec2(point->x, point->y) / 64.0f; }
    void lineTo(Vec2 point) {
        at = point;
        paths.back().emplace_back(std::lround(at.x * finer), std::lround(at.y * finer));
    }
    void curveTo(Vec2 b, Vec2 c, Vec2 d) {
        Vec2 a = at;
        // Bounds how strongly the curve bends. A piece strays at most 0.75 * bend / pieces² from
        // it, hence the root below: a bend of 1 gives 5 pieces, a straight curve 1.
        float bend = std::max(glm::length(a - 2.0f * b + c), glm::length(b - 2.0f * c + d));
        int pieces = 1 + int(std::sqrt(0.75f * bend / tolerance));
        for (int i = 1; i <= pieces; i++) {
            float t = float(i) / float(pieces), s = 1 - t;
            lineTo(a * s * s * s + b * 3.0f * s * s * t + c * 3.0f * s * t * t + d * t * t * t);
        }
    }
};

// Strokes that cross are made one, since an edge inside the letter would show as a seam.
ClipperLib::Paths edgesOf(FT_Outline& outline) {
    FT_Outline_Funcs calls{};
    calls.move_to = [](const FT_Vector* to, void* user) {
        Pen& pen = *static_cast<Pen*>(user);
        pen.paths.emplace_back();
        // Returning 0 tells FreeType to go on; anything else would end the walk.
        return pen.lineTo(Pen::pixels(to)), 0;
    };
    calls.line_to = [](const FT_Vector* to, void* user) {
        return static_cast<Pen*>(user)->lineTo(Pen::pixels(to)), 0;
    };
    calls.conic_to = [](const FT_Vector* by, const FT_Vector* to, void* user) {
        Pen& pen = *static_cast<Pen*>(user);
        // A curve with one control point is the same as a cubic whose two controls lie two thirds
        // of the way from each end to it.
        Vec2 twice = Pen::pixels(by) * 2.0f, end = Pen::pixels(to);
        return pen.curveTo((pen.at + twice) / 3.0f, (end + twice) / 3.0f, end), 0;
    };
    calls.cubic_to = [](const FT_Vector* b, const FT_Vector* c, const FT_Vector* to, void* user) {
        return static_cast<Pen*>(user)->curveTo(Pen::pixels(b), Pen::pixels(c), Pen::pixels(to)), 0;
    };
    Pen pen;
    if (FT_Outline_Decompose(&outline, &calls, &pen)) return {};
    ClipperLib::SimplifyPolygons(pen.paths, ClipperLib::pftNonZero);
    return pen.paths;
}

// Pixels have their middles at whole numbers here, and rows count from the top.
struct Grid {
    int width, height, spread;
    // Starting at the full spread caps the distance, so pixels that no edge comes near end up as 0
    // or 255.
    std::vector<float> squared = std::vector<float>(size_t(width * height), float(spread* spread));
    std::vector<uint8_t> crossed = std::vector<uint8_t>(squared.size());  // between a pixel and its left one

    void addEdge(Vec2 a, Vec2 b) {
        // Dividing by the squared length makes the product below the part of the way along the
        // edge, from 0 to 1. The lower limit keeps an edge without length from dividing by zero.
        Vec2 way = b - a, along = way / std::max(glm::dot(way, way), 1e-12f);
        glm::ivec2 low = glm::max(glm::ivec2(glm::min(a, b)) - spread, 0),
                   high = glm::min(glm::ivec2(glm::max(a, b)) + spread + 1, glm::ivec2(width, height));
        for (int y = low.y; y < high.y; y++) {
            float* row = &squared[size_t(y * width)];
            float down = float(y) - a.y;
            for (int x = low.x; x < high.x; x++) {
                float right = float(x) - a.x;
                float t = std::min(std::max(right * along.x + down * along.y, 0.0f), 1.0f);
                float dx = right - way.x * t, dy = down - way.y * t;
                row[x] = std::min(row[x], dx * dx + dy * dy);
            }
            // Counts an end that lies on the row for one side only, so a corner isn't crossed
            // twice by mistake. Level edges never pass, so way.y isn't 0 below.
            if ((a.y <= float(y)) != (b.y <= float(y)))
                crossed[size_t(y * width + int(std::ceil(a.x + way.x * down / way.y)))] ^= 1;
        }
    }

    std::vector<uint8_t> distances() const {
        std::vector<uint8_t> all(squared.size());
        // Closed paths cross a row an even number of times, so this is false again when the next
        // row begins.
        bool inside = false;
        for (size_t i = 0; i < all.size(); i++) {
            inside ^= crossed[i];
            float away = std::sqrt(squared[i]) / float(2 * spread);
            // The edge itself gives 128. With a spread of 16, a pixel 4 inside gives 159 and one 4
            // outside gives 96.
            all[i] = uint8_t((inside ? 0.5f + away : 0.5f - away) * 255 + 0.5f);
        }
        return all;
    }
};
}  // namespace

LetterField letterField(FT_Outline& outline, int spread) {
    ClipperLib::Paths paths = edgesOf(outline);
    if (paths.empty()) return {};
    auto pixels = [](ClipperLib::IntPoint point) { return Vec2(point.X, point.Y) / finer; };
    Vec2 least(INFINITY), most(-INFINITY);
    for (const ClipperLib::Path& path : paths)
        for (ClipperLib::IntPoint point : path)
            least = glm::min(least, pixels(point)), most = glm::max(most, pixels(point));
    // The margin leaves room for distances outside the letter to run out, and keeps crossings
    // within the grid.
    glm::ivec2 low = glm::ivec2(glm::floor(least)) - spread, high = glm::ivec2(glm::ceil(most)) + spread;

    Grid grid{high.x - low.x, high.y - low.y, spread};
    auto onGrid = [&](ClipperLib::IntPoint point) {
        // Turns y around, and takes off half a pixel so that whole numbers fall on the middles of
        // pixels.
        return Vec2(pixels(point).x - float(low.x), float(high.y) - pixels(point).y) - 0.5f;
    };
    for (const ClipperLib::Path& path : paths)
        for (size_t i = 0; i < path.size(); i++)
            grid.addEdge(onGrid(path[i]), onGrid(path[(i + 1) % path.size()]));
    return {grid.width, grid.height, low.x, high.y, grid.distances()};
}
