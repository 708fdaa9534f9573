/*
 * Draws bands through points. A Line has its points given and hands them to the painter as a line,
 * or builds a strip of triangles when it has a picture. A Trail gathers its points in lateFrame
 * from where its object has been, and paints them from the object backwards. Both change width and
 * color from start to end with the along functions.
 */
#include "engine/draw/line.h"

FIELDS_HERE(Trail)
FIELDS_HERE(Line)

namespace {
Color along(Color from, const std::optional<Color>& to, const Gradient& colors, float part) {
    Color color = to ? mix(from, *to, part) : from;
    return colors.keys.empty() ? color : color * colors.at(part);
}
float along(float from, const std::optional<float>& to, float part) {
    return to ? mix(from, *to, part) : from;
}
}  // namespace

// ---- Line

void Line::paint(Painter& painter) {
    // A single point has no direction, and would make the division below one by zero.
    if (points.size() < 2) return;
    if (inWorld) painter.setPlace(Mat4(1));
    if (picture) return paintPicture(painter);
    std::vector<Painter::LinePoint> all(points.size());
    for (size_t i = 0; i < points.size(); i++) {
        // Goes by the number of points, not by length; paintPicture goes by length.
        float part = float(i) / float(points.size() - 1);
        all[i] = {points[i], along(width, endWidth, part), along(color, endColor, colors, part)};
    }
    painter.line(all, closed, round);
}

void Line::paintPicture(Painter& painter) const {
    std::vector<Painter::Corner> corners;
    std::vector<uint32_t> numbers;
    float length = 0, whole = 0;
    // The whole length must be known before the first corner, since each part is a share of it.
    for (size_t i = 1; i < points.size(); i++) whole += glm::distance(points[i - 1], points[i]);
    for (size_t i = 0; i < points.size(); i++) {
        // From the point before to the point after, so that the band turns evenly at a bend; the
        // two ends have one neighbour only.
        Vec3 way = points[std::min(i + 1, points.size() - 1)] - points[i ? i - 1 : 0];
        Vec3 side = painter.aside(points[i], way);
        if (i) length += glm::distance(points[i - 1], points[i]);
        // With repeat 100, a point 250 along the line is 2.5 pictures in. Without repeat one
        // picture covers it all.
        float part = whole > 0 ? length / whole : 0, at = repeat > 0 ? length / repeat : part;
        Vec3 half = side * (along(width, endWidth, part) / 2);
        Color tint = along(color, endColor, colors, part);
        corners.push_back({points[i] - half, {at, 0}, tint});
        corners.push_back({points[i] + half, {at, 1}, tint});
        // Each point adds corners 2i and 2i + 1. At i = 1 the triangles are 0, 2, 3 and 0, 3, 1.
        if (uint32_t n = uint32_t(2 * i); i)
            numbers.insert(numbers.end(), {n - 2, n, n + 1, n - 2, n + 1, n - 1});
    }
    painter.triangles(picture, corners, numbers, repeat > 0);
}

Bounds Line::localBounds() const {
    Bounds box;
    float half = std::max(width, endWidth.value_or(0)) / 2;
    for (Vec3 point : points) box.add({point - Vec3(half, half, 0), point + Vec3(half, half, 0)});
    return box;
}

Bounds Line::bounds() const { return inWorld ? localBounds() : Drawn::bounds(); }

// ---- Trail

void Trail::lateFrame() {
    float time = frameTime();
    for (Point& point : way) point.age += time;
    std::erase_if(way, [&](const Point& point) { return point.age > seconds; });
    Vec3 here = object().position();
    // The newest point is at the back. An object that rests adds none, so its trail runs out as
    // the points age.
    if (way.empty() || glm::distance(way.back().place, here) >= step) way.push_back({here, 0});
}

void Trail::paint(Painter& painter) {
    std::vector<Painter::LinePoint> all;
    auto add = [&](Vec3 place, float part) {
        all.push_back({place, along(width, endWidth, part), along(color, endColor, {}, part)});
    };
    add(object().position(), 0);
    // From the newest to the oldest, so part grows with age and a point reaches the end width just
    // as it is dropped.
    for (size_t i = way.size(); i-- > 0;) add(way[i].place, seconds > 0 ? way[i].age / seconds : 1);
    if (all.size() < 2) return;
    // The points were noted as places in the world, so the object's own place mustn't move them
    // again.
    painter.setPlace(Mat4(1));
    painter.line(all);
}

Bounds Trail::bounds() const {
    Bounds box;
    for (const Point& point : way) box.add(point.place);
    return box;
}
