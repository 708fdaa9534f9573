/*
 * Turns a list of points, or a count of columns and rows, into shapes for the painter. Both are
 * built anew from the fields at each draw; fewer than two points, or a single cell, draw nothing.
 */
#include "engine/ui/lines.h"

FIELDS_HERE(Polyline)
FIELDS_HERE(GridLines)

void Polyline::draw(Painter& painter, Bounds2D) {
    if (points.size() < 2 || color.a <= 0) return;
    static std::vector<Painter::LinePoint> line;
    line.clear();
    for (Vec2 point : points) line.push_back({deep(point), width, color});
    painter.line(line, closed, roundEnds);
}

void GridLines::draw(Painter& painter, Bounds2D area) {
    std::vector<Painter::Corner> places;
    std::vector<uint32_t> indices;
    auto colorAt = [&](Vec2 place) {
        // Blends only with exactly four corners; any other number leaves the plain colour.
        if (corners.size() != 4) return color;
        Vec2 t = (place - area.min) / area.size();
        return color * mix(mix(corners[0], corners[1], t.x), mix(corners[3], corners[2], t.x), t.y);
    };
    auto bar = [&](Vec2 low, Vec2 high) {
        uint32_t first = uint32_t(places.size());
        for (Vec2 at : {low, Vec2(high.x, low.y), high, Vec2(low.x, high.y)})
            places.push_back({deep(at), {0, 0}, colorAt(at)});
        for (uint32_t corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
    };
    // The padding also runs round the outside: a width of 410 with 4 columns and a padding of 10
    // gives steps of 100, and the first line stands at 105.
    Vec2 step = (area.size() - padding) / Vec2(std::max(columns, 1), std::max(rows, 1));
    for (int column = 1; column < columns; column++) {
        float x = area.min.x + step.x * float(column) + padding / 2;
        bar({x - width / 2, area.min.y}, {x + width / 2, area.max.y});
    }
    for (int row = 1; row < rows; row++) {
        float y = area.min.y + step.y * float(row) + padding / 2;
        bar({area.min.x, y - width / 2}, {area.max.x, y + width / 2});
    }
    if (!places.empty()) painter.triangles({}, places, indices);
}
