/*
 * Turns the regions of a picture into triangles and lines, and paints them on the page and in the
 * album. A part keeps its filling in white and is coloured by a tint, so that easing the colour
 * needs no new triangles. The lines between the parts and the ink marks are built once and then
 * only painted.
 */
#include "games/physics_drawing/colouring_book/drawn_page.h"

#include "engine/physics/collider.h"

namespace physics_drawing::colouring_book {
namespace {
constexpr Color lineColor = Color::hex(0x4A2E18);
constexpr float rimWidth = 0.03f;          // makes the edges of ink smooth
constexpr float nearlyThere = 1 / 255.0f;  // no screen shows a smaller difference

std::vector<Painter::LinePoint> lineAlong(const Outline& border, float width, Color color) {
    std::vector<Painter::LinePoint> points;
    for (Vec2 point : border) points.push_back({deep(point), width, color});
    return points;
}
}  // namespace

Filling::Filling(const Outline& outline, Color color) {
    // Each convex piece becomes a fan around its first corner: four corners give the triangles 0 1
    // 2 and 0 2 3. All pieces share one list of corners, so the numbers start at first.
    for (const Outline& piece : convexPieces(outline)) {
        const uint32_t first = uint32_t(corners.size());
        for (Vec2 point : piece) corners.push_back({deep(point), {0.5f, 0.5f}, color});
        for (uint32_t i = 2; i < piece.size(); i++)
            numbers.insert(numbers.end(), {first, first + i - 1, first + i});
    }
}

// ---- A part

void DrawingAndColoring_ShapePart::show(const Region& region) {
    object().name = region.name;
    const Outline outline = region.outline();
    filling = Filling(outline);
    for (Vec2 point : outline) box.add(deep(point));
    get<PolygonCollider>()->points = outline;
    color = targetColor = region.color;
    // The order must be set before show() is called, because undoing the first fill goes back to
    // this value.
    initialSortingOrder = order;
}

void DrawingAndColoring_ShapePart::frame() {
    if (settled()) return;
    color = mix(color, targetColor, colorLerpSpeed * frameTimeSmooth());
    // Each step covers only a share of the rest, so the colour is set to its target once it is
    // near enough. Otherwise settled() could stay false for long.
    const auto near = [](float a, float b) { return std::abs(a - b) < nearlyThere; };
    if (near(color.r, targetColor.r) && near(color.g, targetColor.g) && near(color.b, targetColor.b))
        color = targetColor;
}

void DrawingAndColoring_ShapePart::paint(Painter& painter) {
    painter.setTint(color);
    painter.triangles({}, filling.corners, filling.numbers);
    // The tint stays with the painter, so it is put back for whatever is painted next.
    painter.setTint(Color::white);
}

// ---- The lines

PageLines::PageLines(const Sketch& sketch, const std::vector<Region>& regions, float width) {
    for (const Region& region : regions)
        for (const Outline& border : region.borders) borders.push_back(lineAlong(border, width, lineColor));
    for (const Region& region : inkOf(sketch)) {
        Ink& mark = marks.emplace_back(Ink{Filling(region.outline(), region.color), {}});
        for (const Outline& border : region.borders)
            mark.rims.push_back(lineAlong(border, rimWidth, region.color));
    }
}

void PageLines::paint(Painter& painter) const {
    // The ink comes after the borders and so lies over them.
    for (const auto& border : borders) painter.line(border, true);
    for (const Ink& mark : marks) {
        painter.triangles({}, mark.filling.corners, mark.filling.numbers);
        for (const Points& rim : mark.rims) painter.line(rim, true);
    }
}

void Thumbnail::draw(Painter& painter, Bounds2D area) {
    const Vec2 fits = area.size() / pageSize;
    const Mat4 onPage = glm::translate(Mat4(1), deep(area.center()));
    // The smaller ratio keeps the whole page inside: if the area is 2 times as wide as the page
    // but just as high, the scale is 1.
    painter.setPlace(object().matrix() * glm::scale(onPage, Vec3(std::min(fits.x, fits.y))));
    lines.paint(painter);
}

}  // namespace physics_drawing::colouring_book
