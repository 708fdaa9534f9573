/*
 * Builds the areas and ink marks of a picture from the shapes of its sketch. Each shape becomes an
 * outline in pixels, then solid paths in Clipper's whole numbers, and is copied to all its places.
 * The parts are then cut against each other so that each keeps only what can be seen of it, while
 * ink stays whole. At the end the paths are turned into borders in world units.
 */
#include "games/physics_drawing/colouring_book/page.h"

#include <polyclipping/clipper.hpp>

#include "engine/base/heading.h"
#include "engine/draw/picture.h"

namespace physics_drawing::colouring_book {
namespace {
using namespace ClipperLib;

constexpr double finest = 64;      // of Clipper's whole numbers to a pixel
constexpr float bleed = 20;        // by which a picture is larger than its page
constexpr double speck = 150;      // square pixels: less than this is lost under the lines
constexpr int aroundSteps = 56;    // of an ellipse
constexpr int curveSteps = 12;     // between two points
constexpr float innerBend = 0.3f;  // the radius inside the bends of a thick way, as a part of its width
constexpr float leastBend = 10;
constexpr int capSteps = 10;  // of a way's round end

// Both ends are included, so there is one point more than steps. The size is the full width and
// height.
Outline arc(Vec2 middle, Vec2 size, float from, float to, int steps) {
    Outline points;
    for (int i = 0; i <= steps; i++)
        points.push_back(middle + size / 2.0f * wayAt(mix(from, to, float(i) / float(steps))));
    return points;
}

void add(Outline& to, const Outline& more) { to.insert(to.end(), more.begin(), more.end()); }

// A Catmull-Rom curve, which passes through each given point. A closed one takes its neighbours
// from around the ring.
Outline curved(const Outline& through, bool closed) {
    const int count = int(through.size());
    const auto point = [&](int i) {
        if (closed || (i >= 0 && i < count)) return through[size_t((i + count) % count)];
        const int end = i < 0 ? 0 : count - 1, inward = i < 0 ? 1 : -1;
        if (count < 3) return through[size_t(end)];
        // Goes on as a parabola would: with 0, 1 and 4 as the first values, the one before them is
        // 3 * (0 - 1) + 4 = 1.
        return 3.0f * (through[size_t(end)] - through[size_t(end + inward)]) +
               through[size_t(end + 2 * inward)];  // it bends on as before
    };
    Outline points;
    for (int i = 0; i < (closed ? count : count - 1); i++)
        for (int step = 0; step < curveSteps; step++) {
            const float t = float(step) / curveSteps;
            const Vec2 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
            points.push_back(
                b +
                t / 2 *
                    (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * b - a - 3.0f * c + d))));
        }
    // Within a stretch t stays below 1, so the last point has to be added by itself.
    if (!closed) points.push_back(through.back());
    return points;
}

// Goes along the left side, round the far end, back along the right side and round the start. The
// way needs at least two points, because the width is shared out over count - 1 steps.
Outline thick(const Outline& way, float width, float endWidth) {
    Outline left, right;
    const size_t count = way.size();
    const auto half = [&](size_t i) { return mix(width, endWidth, float(i) / float(count - 1)) / 2; };
    const auto along = [&](size_t i) {
        // The direction runs from the point before to the point after, which halves the angle at a
        // bend; at the ends the way's own point stands in.
        return normalized(way[std::min(i + 1, count - 1)] - way[i ? i - 1 : 0]);
    };
    for (size_t i = 0; i < count; i++) {
        const Vec2 side = Vec2(-along(i).y, along(i).x) * half(i);
        left.push_back(way[i] + side);
        right.push_back(way[i] - side);
    }
    const auto cap = [&](size_t i, float turn) {
        const float angle = angleOf(along(i)) + turn;
        return arc(way[i], Vec2(2 * half(i)), angle, angle - 180, capSteps);
    };
    std::ranges::reverse(right);
    Outline all = left;
    add(all, cap(count - 1, 90));
    add(all, right);
    add(all, cap(0, -90));
    return all;
}

Outline bowed(Vec2 size) {  // with a tip at either end
    const float rise = size.y / 2, reach = size.x / 2;
    // The circle through both tips and the top. A shape of 80 by 40 has reach 40 and rise 20, so
    // the radius is 2000 / 40 = 50 and each arc spans about 53 degrees to either side.
    const float radius = (reach * reach + rise * rise) / (2 * rise);
    const float angle = degrees(std::asin(std::min(reach / radius, 1.0f)));
    Outline points = arc({0, rise - radius}, Vec2(2 * radius), 90 - angle, 90 + angle, 14);
    add(points, arc({0, radius - rise}, Vec2(2 * radius), 270 - angle, 270 + angle, 14));
    return points;
}

Outline heartOf(Vec2 size) {
    Outline points;
    for (int i = 0; i < aroundSteps; i++) {
        const float t = 2 * pi * float(i) / aroundSteps;
        // The curve reaches 16 to either side and runs from -17 to nearly 12 in height. The shift
        // and the divisions fit it into a box of size 1 around the middle.
        const float x = 16 * std::pow(std::sin(t), 3.0f),
                    y = 13 * std::cos(t) - 5 * std::cos(2 * t) - 2 * std::cos(3 * t) - std::cos(4 * t);
        points.push_back(Vec2(x / 32, (y + 2.5f) / 29) * size);
    }
    return points;
}

Outline dropOf(Vec2 size) {  // its tip is above
    const float radius = size.x / 2, up = size.y - radius;
    // The straight sides touch the circle at this angle above its middle. A drop of 60 by 120 has
    // radius 30 and its tip 90 above that middle, which gives about 19.5 degrees. The limit of 1
    // keeps asin defined for a drop lower than it is wide.
    const float angle = degrees(std::asin(std::min(radius / up, 1.0f)));
    Outline points = arc({0, radius - size.y / 2}, Vec2(size.x), 180 - angle, 360 + angle, 40);
    points.push_back({0, size.y / 2});
    return points;
}

Outline starOf(const Shape& shape) {
    Outline points;
    // Even points are tips, odd ones lie further in by the factor inner. The first tip points up,
    // and with five tips the points are 36 degrees apart.
    for (int i = 0; i < 2 * shape.tips; i++)
        points.push_back(wayAt(90 + 180 * float(i) / float(shape.tips)) * (i % 2 ? shape.inner : 1.0f) *
                         shape.star / 2.0f);
    return points;
}

Outline plain(const Shape& shape) {
    // The first size that is set decides the kind of shape. A full turn stops one step short, so
    // 56 points lie around the ellipse and the first isn't repeated.
    if (shape.ellipse.x > 0) return arc({}, shape.ellipse, 0, 360 - 360.0f / aroundSteps, aroundSteps - 1);
    if (shape.heart.x > 0) return heartOf(shape.heart);
    if (shape.leaf.x > 0) return bowed(shape.leaf);
    if (shape.drop.x > 0) return dropOf(shape.drop);
    if (shape.star.x > 0) return starOf(shape);
    if (shape.box.x > 0) {
        const Vec2 half = shape.box / 2.0f;
        return {-half, {half.x, -half.y}, half, {-half.x, half.y}};
    }
    if (shape.way.size() > 1)
        return thick(shape.smooth ? curved(shape.way, false) : shape.way, shape.width,
                     shape.endWidth.value_or(shape.width));
    return shape.smooth ? curved(shape.polygon, true) : shape.polygon;
}

// ---- With Clipper

Paths united(const Paths& paths) {
    Paths result;
    // Filling by non-zero winding keeps a way solid where it crosses itself.
    SimplifyPolygons(paths, result, pftNonZero);
    return result;
}

Paths combined(ClipType how, const Paths& a, const Paths& b) {
    Clipper clipper;
    clipper.AddPaths(a, ptSubject, true);
    clipper.AddPaths(b, ptClip, true);
    Paths result;
    clipper.Execute(how, result, pftNonZero, pftNonZero);
    return result;
}

// The amount is in pixels, and a negative one shrinks. Round corners may be off by a quarter of a
// pixel at most, which is what finest / 4 says.
Paths grown(const Paths& paths, float by) {
    ClipperOffset offset(2, finest / 4);
    offset.AddPaths(paths, jtRound, etClosedPolygon);
    Paths result;
    offset.Execute(result, by * finest);
    return result;
}

struct Placing {
    Vec2 at{0};
    float turn = 0;
    bool mirrored = false;
    Vec2 operator()(Vec2 point) const {
        const Vec2 way = wayAt(turn);
        // Turned first, then moved, then mirrored across the middle of the page. With at (30, 0)
        // and a turn of 90, the point (10, 0) comes to (30, 10), or mirrored to (-30, 10).
        const Vec2 placed = at + Vec2(point.x * way.x - point.y * way.y, point.x * way.y + point.y * way.x);
        return mirrored ? Vec2(-placed.x, placed.y) : placed;
    }
};

Vec2 inPixels(const IntPoint& point) {
    return {float(double(point.X) / finest), float(double(point.Y) / finest)};
}
IntPoint exact(Vec2 point) {
    return {cInt(std::lround(point.x * finest)), cInt(std::lround(point.y * finest))};
}

Paths placed(Paths paths, const Placing& place) {
    for (Path& path : paths)
        for (IntPoint& point : path) point = exact(place(inPixels(point)));
    // Mirroring turns the direction of each path around, and direction tells a border from a hole,
    // so it is turned back.
    if (place.mirrored) ReversePaths(paths);
    return paths;
}

Paths solid(const Shape& shape) {
    Path path;
    for (Vec2 point : plain(shape)) path.push_back(exact(point));
    Paths all = united({path});
    if (all.size() == 1 && !Orientation(all[0])) ReversePaths(all);
    // Shrinking and growing again rounds the outward corners. Whatever is thinner than twice the
    // radius is lost.
    if (shape.round > 0) all = grown(grown(all, -shape.round), shape.round);
    // Growing first and shrinking then rounds the inward bends. A width of 40 gives a bend of 12
    // and is treated, while 30 gives 9 and is left as it is.
    if (const float bend = shape.width * innerBend; shape.smooth && !shape.way.empty() && bend > leastBend)
        all = grown(grown(all, bend), -bend);
    // Parts of a shape are solids themselves, with their own additions and cuts. Of their placing
    // only at and turn count here, relative to this shape.
    const auto own = [](const Shape& part) { return placed(solid(part), {part.at, part.turn}); };
    for (const Shape& more : shape.with) all = combined(ctUnion, all, own(more));
    // The cuts come last, so they also go through what was added.
    for (const Shape& less : shape.without) all = combined(ctDifference, all, own(less));
    return all;
}

std::vector<Placing> placings(const Shape& shape) {
    std::vector<Placing> all;
    if (shape.around > 0)
        for (int i = 0; i < shape.around; i++) {
            const float turn = 360 * float(i) / float(shape.around);
            // Each copy is carried around the centre and turned along with it. Four copies from
            // (10, 0) around the origin land at 0, 90, 180 and 270 degrees.
            all.push_back({Placing{shape.about, turn}(shape.at - shape.about), shape.turn + turn});
        }
    else if (!shape.places.empty())
        for (Vec2 place : shape.places) all.push_back({place, shape.turn});
    else all.push_back({shape.at, shape.turn});
    if (shape.both)
        for (size_t i = 0, count = all.size(); i < count; i++) {
            all.push_back(all[i]);
            all.back().mirrored = true;
        }
    return all;
}

struct Piece {
    // Points into the sketch's own list, so the sketch must outlive the piece.
    const Shape* shape;
    std::string name;
    Paths paths;
};

std::vector<Piece> piecesOf(const std::vector<Shape>& shapes) {
    std::vector<Piece> pieces;
    for (const Shape& shape : shapes) {
        const Paths paths = solid(shape);
        const std::vector<Placing> places = placings(shape);
        Paths together;
        for (size_t i = 0; i < places.size(); i++) {
            const Paths one = placed(paths, places[i]);
            // Joined copies become one piece under the plain name. Otherwise each copy is a piece
            // of its own, with a number from 1 if there are several.
            if (shape.joined) together = combined(ctUnion, together, one);
            else
                pieces.push_back(
                    {&shape, places.size() > 1 ? formatText("{} {}", shape.name, i + 1) : shape.name, one});
        }
        if (shape.joined) pieces.push_back({&shape, shape.name, together});
    }
    return pieces;
}

Region regionFrom(const Piece& piece, Paths paths, Color usual) {
    // Clipper's areas count in its whole numbers, 64 * 64 to a square pixel. Small holes go as
    // well as small pieces, and a region may end up with no borders.
    std::erase_if(paths, [](const Path& path) { return std::abs(Area(path)) < speck * finest * finest; });
    Region region{piece.name, {}, piece.shape->color.value_or(usual)};
    for (const Path& path : paths) {
        Outline& border = region.borders.emplace_back();
        for (const IntPoint& point : path) border.push_back(inPixels(point) / pixelsPerUnit);
    }
    return region;
}
}  // namespace

// Each way to the next border is gone back again, so it changes nothing about what lies inside.
Outline Region::outline() const {
    // Borders a and b become a0 a1 a2 a0 b0 b1 b2 b0 a0, one line that closes each border and
    // returns to the start.
    Outline all;
    for (const Outline& border : borders) {
        all.insert(all.end(), border.begin(), border.end());
        all.push_back(border.front());
        if (&border != &borders.front()) all.push_back(borders.front().front());
    }
    return all;
}

std::vector<Region> regionsOf(const Sketch& sketch) {
    std::vector<Piece> pieces = piecesOf(sketch.parts);
    std::vector<Region> regions;
    const Vec2 half = (pageSize * 50.0f + bleed) * float(finest);
    const cInt x = cInt(half.x), y = cInt(half.y);
    const Paths sheet{{{-x, -y}, {x, -y}, {x, y}, {-x, y}}};
    Paths before;  // all that lies in front
    // Later shapes lie in front, so the walk starts with the last. A disc with a smaller one after
    // it becomes a ring with two borders.
    for (size_t i = pieces.size(); i-- > 0;) {
        const Paths onPage = combined(ctIntersection, pieces[i].paths, sheet);
        Region region = regionFrom(pieces[i], combined(ctDifference, onPage, before), Color::white);
        // A part that is hidden entirely, or down to specks, gives no region.
        if (!region.borders.empty()) regions.push_back(std::move(region));
        before = combined(ctUnion, before, onPage);
    }
    // Back to the sketch's order, from the rearmost to the foremost.
    std::ranges::reverse(regions);
    return regions;
}

std::vector<Region> inkOf(const Sketch& sketch) {
    std::vector<Region> regions;
    // Ink is neither cut by other marks nor by the edge of the page.
    for (const Piece& piece : piecesOf(sketch.ink))
        regions.push_back(regionFrom(piece, piece.paths, Color::hex(0x4A2E18)));
    return regions;
}

}  // namespace physics_drawing::colouring_book
