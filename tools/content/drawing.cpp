/*
 * Turns the fields of a picture into pixels. A shape is a function that tells how far a point lies
 * outside it, and changes such as rings, growth and copies wrap that function in another. Fields
 * become a Layer, which adds colours, place, turn and blur, and paint lays it over the image tile
 * by tile. A raised picture paints its shadow, edge and face first; Sheet then draws the listed
 * shapes and groups in order, handing the surroundings of a group down to its parts. The first
 * layer painted also gives the clear pixels their colour, so a flag for it travels along.
 */
#include "tools/content/drawing.h"

#include <glm/glm.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <functional>
#include <random>
#include <utility>

namespace {

constexpr float largest = 4096;
constexpr float edgeDepth = 14;  // the thick lower edge that makes things look pressable
constexpr glm::vec4 shadowColour{0.23f, 0.39f, 0.55f, 0.30f};
constexpr float shadowDrop = 14, shadowBlur = 44;

// How far a point lies outside a shape; negative inside. Origin in the middle, y up.
using Distance = std::function<float(glm::vec2)>;
using Outline = std::vector<glm::vec2>;

float cross(glm::vec2 a, glm::vec2 b) { return a.x * b.y - a.y * b.x; }

glm::vec2 direction(float degrees) {
    return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

// The corner radius is held to half the shorter side, so too large a radius gives a pill. For a
// size of 100 by 40 and a corner of 56 the radius becomes 20; the point (50, 0) then has out =
// (20, 0) and a distance of 20 - 20 = 0, just on the rim.
Distance box(glm::vec2 size, float corner) {
    corner = std::min({corner, size.x / 2, size.y / 2});
    return [=](glm::vec2 p) {
        const glm::vec2 out = glm::abs(p) - size / 2.f + corner;
        return glm::length(glm::max(out, 0.f)) + std::min(std::max(out.x, out.y), 0.f) - corner;
    };
}

// An estimate: how far the scaled point is from the unit circle, divided by how fast that changes
// there. For a circle it is exact: with radius 50 and the point (60, 0), k is 1.2, slope 0.024 and
// the result 10. In the very middle the slope is 0 and the shorter radius stands in, to avoid
// dividing by it.
Distance ellipse(glm::vec2 size) {
    const glm::vec2 radius = size / 2.f;
    return [=](glm::vec2 p) {
        const float k = glm::length(p / radius);
        const float slope = glm::length(p / (radius * radius));
        return slope > 0 ? k * (k - 1) / slope : -std::min(radius.x, radius.y);
    };
}

float toSegment(glm::vec2 p, glm::vec2 a, glm::vec2 b) {
    const glm::vec2 way = b - a;
    const float length2 = glm::dot(way, way);
    // Held to 0..1, the nearest point stays on the segment instead of the endless line through it.
    // Two equal ends would divide by zero, so they count as a single point.
    const float t = length2 > 0 ? std::clamp(glm::dot(p - a, way) / length2, 0.f, 1.f) : 0;
    return glm::length(p - a - way * t);
}

Distance polygon(Outline corners) {
    return [corners = std::move(corners)](glm::vec2 p) {
        float nearest = largest * 2;
        bool inside = false;
        // The edges run from each corner to the one before it, and j starts at the last corner to
        // close the outline.
        for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
            const auto a = corners[i], b = corners[j];
            nearest = std::min(nearest, toSegment(p, a, b));
            // Counts the edges that a ray to the right crosses; an odd count means inside. Since
            // one end must be above p and the other not, b.y - a.y cannot be 0, and a corner
            // exactly at the height of p is not counted twice.
            if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
                inside = !inside;
        }
        return inside ? -nearest : nearest;
    };
}

Distance line(Outline points, float width) {
    return [=](glm::vec2 p) {
        float nearest = largest * 2;
        for (size_t i = 1; i < points.size(); ++i)
            nearest = std::min(nearest, toSegment(p, points[i - 1], points[i]));
        // Taking half the width off the distance to the nearest segment gives round ends and round
        // joints.
        return nearest - width / 2;
    };
}

// A soft curve through the points.
Outline smoothed(const Outline& points, bool closed) {
    // Each span between two points becomes ten short steps. An open curve of 3 points has 2 spans
    // and gets 21 points with its last one added; a closed one has 3 spans and gets 30.
    constexpr int steps = 10;
    const int count = int(points.size());
    const auto point = [&](int i) {
        // A closed curve wraps around, and adding count keeps the index -1 from giving a negative
        // remainder. An open one repeats its end points as the missing neighbours.
        return points[closed ? (i + count) % count : std::clamp(i, 0, count - 1)];
    };
    Outline curve;
    for (int i = 0; i < count - !closed; ++i)
        for (int step = 0; step < steps; ++step) {
            const float t = float(step) / steps;
            const glm::vec2 a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
            // A cubic that is b at t = 0 and heads for c, with its slope at b taken from the
            // neighbours a and c. So the spans join without a kink and the curve passes through
            // the given points.
            curve.push_back(
                b + t / 2 * (c - a + t * (2.f * a - 5.f * b + 4.f * c - d + t * (3.f * (b - c) + d - a))));
        }
    if (!closed) curve.push_back(points.back());
    return curve;
}

// All that lies below a line, which runs from left to right.
Distance land(Outline top) {
    return [top = std::move(top)](glm::vec2 p) {
        // The search leaves out the first and last point, so `right` has a left neighbour and is a
        // real point even when p lies beyond the ends. There the outermost segments simply run on.
        const auto right =
            std::partition_point(top.begin() + 1, top.end() - 1, [&](glm::vec2 q) { return q.x < p.x; });
        // The cross product with a unit vector is the distance from the segment's line, positive
        // above it as long as the segment runs to the right.
        return cross(glm::normalize(*right - right[-1]), p - right[-1]);
    };
}

// The outline stretched to fill `size`, with its outer corners rounded.
Distance fitted(Outline corners, glm::vec2 size, float round) {
    glm::vec2 low = corners[0], high = corners[0];
    for (const auto& corner : corners) {
        low = glm::min(low, corner);
        high = glm::max(high, corner);
    }
    // The corners are shrunk by `round` on each side, and the distance gives it back. With size 28
    // and round 3 they span 22, from -11 to 11, and the rounded shape again reaches 14. The lower
    // bound of 1 keeps a large `round` from turning the outline inside out.
    for (auto& corner : corners)
        corner = ((corner - low) / (high - low) - 0.5f) * glm::max(size - 2 * round, 1.f);
    return [shape = polygon(std::move(corners)), round](glm::vec2 p) { return shape(p) - round; };
}

// Tips at radius 1 alternate with notches at `inner`, starting with a tip straight up. Five points
// give ten corners, 36 degrees apart. Only proportions matter, as `fitted` stretches the outline
// afterwards.
Outline star(int points, float inner) {
    Outline corners;
    for (int i = 0; i < points * 2; ++i)
        corners.push_back(direction(90 + i * 180.f / points) * (i % 2 ? inner : 1.f));
    return corners;
}

// Two round lobes, and straight lines from them to the tip.
Outline heart() {
    Outline right;
    // The arc starts at 155 degrees, where x is about 0.95 - 0.95 = 0, so the two lobes meet in
    // the middle. It ends at -45 degrees near (1.69, -0.74), heading down at 45 degrees, which
    // leads straight to the tip at (0, -2.43) without a kink.
    for (int turn = 155; turn >= -45; turn -= 5)
        right.push_back(glm::vec2(0.95f, 0) + 1.05f * direction(turn));
    Outline corners = right;
    corners.emplace_back(0, -2.43f);
    for (auto corner = right.rbegin(); corner != right.rend(); ++corner)
        corners.emplace_back(-corner->x, corner->y);
    return corners;
}

// The tip, then the long way round the unit circle from 28 to -208 degrees. A straight line from
// (0, 2.1) touches that circle at about 28 degrees, so the sides flow into the round part.
Outline drop() {
    Outline corners{{0, 2.1f}};
    for (int i = 0; i <= 60; ++i) corners.push_back(direction(28 - i * 236.f / 60));
    return corners;
}

const Outline arrow{{-1, 0.42f}, {0.05f, 0.42f},  {0.05f, 1},  {1, 0},
                    {0.05f, -1}, {0.05f, -0.42f}, {-1, -0.42f}};
const Outline triangle{{-1, 1}, {1, 0}, {-1, -1}};

// The one shape that a layer names.
Distance shapeOf(Fields& layer, glm::vec2 whole) {
    const auto size = [&](const char* key) {
        const bool all = layer.texts(key) == std::vector<std::string>{"all"};
        return all ? whole : layer.pair(key, whole);
    };
    // Asked for before the shape is known, so layers whose shape makes no use of it may name it
    // too.
    const float round = layer.number("round", 0);
    // The first key found decides the shape, in the order of these tests.
    if (layer.has("box")) return box(size("box"), round);
    if (layer.has("ellipse")) return ellipse(size("ellipse"));
    if (layer.has("star")) {
        const int points = int(layer.number("points", 5));
        return fitted(star(std::clamp(points, 3, 64), layer.number("inner", 0.5f)), size("star"), round);
    }
    if (layer.has("corners")) {
        const int count = std::clamp(int(layer.number("corners", 6)), 3, 64);
        Outline corners;
        for (int i = 0; i < count; ++i) corners.push_back(direction(90 + i * 360.f / count));
        return fitted(corners, size("fit"), round);
    }
    if (layer.has("heart")) return fitted(heart(), size("heart"), round);
    if (layer.has("drop")) return fitted(drop(), size("drop"), round);
    if (layer.has("arrow")) return fitted(arrow, size("arrow"), round);
    if (layer.has("triangle")) return fitted(triangle, size("triangle"), round);
    if (layer.has("polygon")) {
        auto corners = layer.points("polygon");
        if (corners.size() < 3) throw layer.error("polygon", "needs three points or more");
        if (layer.text("smooth") == "yes") corners = smoothed(corners, true);
        return [shape = polygon(std::move(corners)), round](glm::vec2 p) { return shape(p) - round; };
    }
    if (layer.has("line")) {
        auto points = layer.points("line");
        if (points.size() < 2) throw layer.error("line", "needs two points or more");
        if (layer.text("smooth") == "yes") points = smoothed(points, false);
        return line(std::move(points), layer.number("width", 16));
    }
    if (layer.has("land")) {
        const auto points = layer.points("land");
        if (points.size() < 2) throw layer.error("land", "needs two points or more");
        return land(smoothed(points, false));
    }
    throw layer.error(
        "names no shape: box, ellipse, star, corners, heart, drop, arrow, triangle, polygon, line or land");
}

// The radius of a circle about the origin that holds the shape. Far from a flat ellipse, its distance is a
// rough guess, so the circle is drawn ever closer.
float reach(const Distance& shape) {
    // Each pass stands on a circle and sees, in 36 directions, how far in the shape begins. The
    // tenth and the 1 added make up for the angles between. A circle of radius 50 gives 56 from
    // the first pass at 4096, then 56 again, and the search ends because the radius no longer
    // shrinks by a fifth.
    for (float radius = largest, before;;) {
        before = std::exchange(radius, 0.f);
        for (int turn = 0; turn < 360; turn += 10)
            radius = std::max(radius, before - shape(direction(turn) * before));
        radius = radius * 1.1f + 1;
        if (radius > before * 0.8f) return std::max(radius, before);
    }
}

glm::vec4 mix(const std::vector<glm::vec4>& colours, float t) {
    // Spreads 0..1 over the gaps between the colours. With three colours, t = 0.75 becomes 1.5:
    // halfway from the second to the third. At the very end both indices are held to the last
    // colour.
    t = std::clamp(t, 0.f, 1.f) * (colours.size() - 1);
    const size_t i = std::min(size_t(t), colours.size() - 1);
    return glm::mix(colours[i], colours[std::min(i + 1, colours.size() - 1)], t - i);
}

enum class Blend { over, inside, cut };

// What the groups around a layer do to it.
struct Surroundings {
    // Takes a point of the picture, measured from its middle, to the group's own coordinates.
    // `scale` goes the other way: how many pixels one unit of the group covers.
    glm::mat3 fromPicture{1};
    float scale = 1;
    // The colour that the fills are drawn toward; its alpha says how far.
    glm::vec4 mist{0};
    bool ownColours = false;  // they run over each shape instead of the whole picture
};

struct Layer {
    Distance distance;
    // Readies `distance` for the points of that circle.
    std::function<void(glm::vec2 middle, float radius)> lookAt{};
    std::vector<glm::vec4> colours;
    bool radial = false;  // colours run from the middle outward instead of from top to bottom
    glm::vec2 size{0};    // the stretch that the colours run over
    glm::vec2 at{0};
    float turn = 0;
    float blur = 0;
    Blend blend = Blend::over;
    glm::vec2 colourMiddle{0};
    bool hollow = false;
    Surroundings around{};
};

// Distance and blur are turned into pixels first, so an edge is equally soft at any group scale.
// The first layer may not return early, because it has to colour each pixel, even those it leaves
// clear.
void paintPixel(glm::vec4& under, const Layer& layer, glm::vec2 p, bool first) {
    const float distance = layer.distance(p) * layer.around.scale, blur = layer.blur * layer.around.scale;
    if (distance > blur + 1 && !first) return;
    float cover = std::clamp(0.5f - distance, 0.f, 1.f);
    if (blur > 0) {
        // The edge fades from full to nothing between `blur` inside and `blur` outside, and the
        // next line rounds off both ends of that ramp. On the outline itself the cover is one
        // half.
        cover = std::clamp(0.5f - distance / (2 * blur), 0.f, 1.f);
        cover = cover * cover * (3 - 2 * cover);
    }
    p -= layer.colourMiddle;
    // Both runs end at the border of `size`: a glow goes from 0 in the middle to 1 at half the
    // width, the other from 0 at the top to 1 at the bottom.
    const float run = layer.radial ? glm::length(p / layer.size) * 2 : 0.5f - p.y / layer.size.y;
    const glm::vec4 colour = mix(layer.colours, run);
    // Clear pixels take on the layer's colour with alpha 0. Otherwise they would keep the colour
    // of an empty image, which could show as a rim once the picture is scaled.
    if (first) under = glm::vec4(glm::vec3(colour), 0);
    const float alpha = colour.a * cover;
    if (layer.blend == Blend::cut) {
        // A cut lowers the alpha and leaves the colour; `inside` does the reverse, so it cannot
        // paint beyond what is already there.
        under.a *= 1 - alpha;
    } else if (layer.blend == Blend::inside) {
        under = glm::vec4(glm::mix(glm::vec3(under), glm::vec3(colour), alpha), under.a);
    } else if (const float sum = alpha + under.a * (1 - alpha); sum > 0) {
        // Colours are not stored multiplied by alpha, hence the division by the sum. Half over
        // half gives 0.5 + 0.5 * 0.5 = 0.75. Where the sum is 0 the pixel keeps its colour.
        under = glm::vec4((glm::vec3(colour) * alpha + glm::vec3(under) * under.a * (1 - alpha)) / sum, sum);
    }
}

// Tile by tile, leaving out those that the shape is far from.
void paint(Image& image, glm::vec2 middle, const Layer& layer, bool first) {
    constexpr int tile = 16;
    const float tileRadius = tile / layer.around.scale;  // more than half its diagonal
    const glm::vec2 along = direction(layer.turn);
    // From a pixel to the layer's coordinates: its centre, with y turned to point up, goes through
    // the groups, then loses the layer's place and is turned back by its angle.
    const auto own = [&](int x, int y) {
        const glm::vec3 inPicture(glm::vec2(x + 0.5f, image.height - y - 0.5f) - middle, 1);
        const glm::vec2 moved = glm::vec2(layer.around.fromPicture * inPicture) - layer.at;
        return glm::vec2(glm::dot(moved, along), cross(along, moved));
    };
    for (int top = 0; top < image.height; top += tile)
        for (int left = 0; left < image.width; left += tile) {
            const glm::vec2 tileMiddle = own(left + tile / 2, top + tile / 2);
            // Must come before any call of `distance` for this tile: with several copies,
            // `distance` looks only at those picked here.
            if (layer.lookAt) layer.lookAt(tileMiddle, tileRadius);
            const float away = layer.distance(tileMiddle) - layer.blur;
            // Inside a flat ellipse, distances are too rough for that.
            if (!first && !layer.hollow && away * layer.around.scale > 2 * tile) continue;
            for (int y = top; y < std::min(top + tile, image.height); ++y)
                for (int x = left; x < std::min(left + tile, image.width); ++x)
                    paintPixel(image.at(x, y), layer, own(x, y), first);
        }
}

struct Copy {
    glm::vec2 at;
    float scale = 1;
};

// Copies of a layer: a regular pattern, or strewn about from a seed.
std::vector<Copy> copiesOf(Fields& layer, glm::vec2 whole) {
    std::vector<Copy> copies;
    if (layer.has("every")) {
        const auto step = layer.pair("every", {1, 1});
        if (step.x < 1 || step.y < 1) throw layer.error("every", "must be 1 or more");
        // Counted from the middle outward, with one more on each side to cover the rims. A width
        // of 100 and a step of 20 give 2 + 1 = 3, so the columns run from -60 to 60.
        const glm::ivec2 count = glm::ivec2(whole / step / 2.f) + 1;
        const float shift = layer.number("shift", 0);  // each second row stands this much further right
        for (int y = -count.y; y <= count.y; ++y)
            for (int x = -count.x; x <= count.x; ++x)
                copies.push_back({{x * step.x + (y % 2 ? shift : 0), y * step.y}});
    } else if (layer.has("strewn")) {
        // The same seed strews the same picture. The numbers are scaled by hand because the ranges
        // of the standard distributions may differ between libraries.
        std::mt19937 random(unsigned(layer.number("seed", 1)));
        const auto between = [&](float low, float high) {
            return low + (high - low) * float(random() % 10001) / 10000;
        };
        const auto range = layer.pair("scales", {1, 1});
        const auto area = layer.pair("area", whole);
        for (int i = int(layer.number("strewn", 0)); i > 0; --i) {
            // The draws are taken as x, y, scale. Another order, or one more draw, would move the
            // copies of existing pictures.
            const float x = between(-area.x / 2, area.x / 2);
            const float y = between(-area.y / 2, area.y / 2);
            copies.push_back({{x, y}, between(range.x, range.y)});
        }
    } else {
        copies.push_back({{0, 0}});
    }
    return copies;
}

// The colours run over the shape itself.
void fitColours(Layer& layer, Fields& fields, glm::vec2 whole) {
    for (const char* key : {"box", "ellipse", "star", "fit", "heart", "drop", "arrow", "triangle"})
        if (fields.has(key) && fields.texts(key)[0] != "all") layer.size = fields.pair(key, whole);
    for (const char* key : {"polygon", "line", "land"}) {
        if (!fields.has(key)) continue;
        glm::vec2 low(largest), high(-largest);
        for (const glm::vec2 point : fields.points(key))
            low = glm::min(low, point), high = glm::max(high, point);
        // Land reaches down to the lower rim of the picture. With a peak at 10 and a height of 100
        // the colours run over 60, from 10 to -50, around -20. The next line keeps a level line
        // from giving a size of 0 to divide by.
        if (fields.has("land")) low.y = -whole.y / 2;
        layer.size = glm::max(high - low, 1.f);
        layer.colourMiddle = (low + high) / 2.f;
    }
}

Layer readLayer(Fields& fields, glm::vec2 size, const Surroundings& around) {
    Layer layer;
    layer.around = around;
    layer.distance = shapeOf(fields, size);
    if (fields.has("ring")) {
        const float width = fields.number("ring", 0);
        layer.hollow = true;
        layer.distance = [shape = layer.distance, width](glm::vec2 p) {
            // A band just within the outline. With width 10, a point 5 deep gets -5, the middle of
            // the band, and one 12 deep gets 2, which is outside again.
            return std::abs(shape(p) + width / 2) - width / 2;
        };
    }
    // Comes after the ring, so growing a ring widens its band on both sides.
    if (const float grow = fields.number("grow", 0); grow != 0)
        layer.distance = [shape = layer.distance, grow](glm::vec2 p) { return shape(p) - grow; };
    layer.colours = fields.colours("fill");
    if (fields.has("glow")) {
        layer.colours = fields.colours("glow");
        layer.radial = true;
    }
    // `mix` needs at least one colour.
    if (layer.colours.empty()) layer.colours = {glm::vec4(1)};
    for (glm::vec4& colour : layer.colours)
        colour = glm::vec4(glm::mix(glm::vec3(colour), glm::vec3(around.mist), around.mist.a), colour.a);
    layer.size = fields.pair("over", size);
    if (around.ownColours && !fields.has("over")) fitColours(layer, fields, size);
    layer.at = fields.pair("at", {0, 0});
    layer.turn = fields.number("turn", 0);
    layer.blur = fields.number("blur", 0);
    const auto blend = fields.text("blend", "over");
    if (blend == "cut") layer.blend = Blend::cut;
    else if (blend == "inside") layer.blend = Blend::inside;
    else if (blend != "over") throw fields.error("blend", "is over, inside or cut");
    return layer;
}

struct Sheet {
    // Drawn into through a reference, so the image must outlive the sheet.
    Image& image;
    glm::vec2 middle, size;
    // True until something is painted. It tells `paint` which layer is the first, and `draw`
    // whether anything was drawn at all.
    bool blank;

    void draw(Fields& fields, const Surroundings& around) {
        if (fields.has("group")) drawGroup(fields, around);
        else drawShape(fields, around);
        // Only now have the fields been asked for, so whatever is left over is a mistake.
        fields.finish();
    }

    void drawGroup(Fields& fields, const Surroundings& around) {
        const float scale = fields.number("scale", 1);
        // The matrix undoes the group: it turns back, divides by the scale and mirrors last. With
        // scale 2 and no turn, a point 40 to the right in the picture is 20 to the right in the
        // group.
        const glm::vec2 along = direction(fields.number("turn", 0)) / scale;
        const float side = fields.text("mirrored") == "yes" ? -1 : 1;
        const glm::mat3 turned({side * along.x, -along.y, 0}, {side * along.y, along.x, 0}, {0, 0, 1});
        for (const glm::vec2 at :
             fields.has("places") ? fields.points("places") : Outline{fields.pair("at", {0, 0})}) {
            Surroundings inside = around;
            // Read from right to left: first into the outer group, then to this group's place,
            // then its turn and scale. Nested scales multiply, while an inner mist replaces the
            // outer one.
            inside.fromPicture = turned * glm::mat3({1, 0, 0}, {0, 1, 0}, {-at, 1}) * around.fromPicture;
            inside.scale *= scale;
            if (fields.has("mist")) inside.mist = fields.colours("mist")[0];
            for (Fields& part : fields.list("group")) draw(part, inside);
        }
    }

    void drawShape(Fields& fields, const Surroundings& around) {
        const Layer layer = readLayer(fields, size, around);
        const std::vector<Copy> all = copiesOf(fields, size);
        // Copies are one shape, so that a clear fill does not add up where they touch.
        Layer copies = layer;
        // Filled by lookAt for a tile and read by distance. Both lambdas hold references to locals
        // here, so `copies` may not be used after this method.
        std::vector<Copy> near;
        if (all.size() > 1) {
            // `pixel` is one picture pixel in the layer's units; `rim` adds the blur and the soft
            // edge to the reach of a copy.
            const float pixel = 1 / around.scale, reached = reach(layer.distance), rim = layer.blur + pixel;
            // How far beyond all that shows of a copy.
            const auto beyond = [=](const Copy& copy, glm::vec2 p) {
                return glm::distance(p, copy.at) - reached * copy.scale - rim;
            };
            copies.lookAt = [&, beyond](glm::vec2 middle, float radius) {
                float nearest = largest;  // of those that the whole circle is beyond
                for (const Copy& copy : all)
                    if (const float way = beyond(copy, middle); way > radius)
                        nearest = std::min(nearest, way);
                near.clear();
                for (const Copy& copy : all)
                    if (beyond(copy, middle) <= nearest + 2 * radius) near.push_back(copy);
            };
            copies.distance = [&, beyond, rim, pixel](glm::vec2 p) {
                float nearest = largest;
                for (const Copy& copy : near) {
                    const float way = beyond(copy, p);
                    nearest =
                        std::min(nearest, way < 0 ? layer.distance((p - copy.at) / copy.scale) * copy.scale
                                                  : way + rim + pixel);
                }
                return nearest;
            };
        }
        paint(image, middle, copies, std::exchange(blank, false));
    }
};

// The look of panels and buttons: a soft shadow, a thick lower edge, and the face that fills the rectangle.
std::vector<Layer> raised(Fields& picture, glm::vec2 size, float depth) {
    const float round = picture.number("round", 56);
    const auto face = picture.colours("face");
    const auto edge = picture.colours("edge");
    if (edge.empty() && depth > 0) throw picture.error("a raised picture needs the colour of its \"edge\"");
    const Distance shape = box(size, round);
    const float strength = picture.number("shadow", 1);
    const auto shadow = shadowColour * glm::vec4(1, 1, 1, strength);
    // Taller than the face by `depth` and moved down by half of that, so the tops line up. A face
    // 100 high with depth 14 runs from 50 to -50, this box from 50 to -64.
    const Distance sunk = box(size + glm::vec2(0, depth), round);
    const glm::vec2 down(0, -depth / 2);
    // Adding 8 shrinks the shape, so the blur of 22 reaches only 14 beyond the box.
    std::vector<Layer> layers{{.distance = [=](glm::vec2 p) { return sunk(p) + 8; },
                               .colours = {shadow},
                               .size = size,
                               .at = down - glm::vec2(0, shadowDrop),
                               .blur = shadowBlur / 2}};
    if (depth > 0) {
        // Only where the face leaves it open, or it would shine through the face's smooth upper rim.
        const float top = round - (size.y + depth) / 2 + depth;
        layers.push_back({.distance = [=](glm::vec2 p) { return std::max(sunk(p), p.y - top); },
                          .colours = edge,
                          .size = size,
                          .at = down});
    }
    layers.push_back({.distance = shape, .colours = face, .size = size});
    return layers;
}

}  // namespace

Drawing draw(Fields picture) {
    const auto size = picture.pair("size", {0, 0});
    if (size.x < 1 || size.y < 1 || size.x > largest || size.y > largest)
        throw picture.error("\"size\" must be given, from 1 to 4096");
    Drawing drawing;
    std::vector<Layer> layers;
    if (picture.has("face")) {
        const float depth = picture.number("depth", edgeDepth);
        const float side = shadowBlur / 2;
        // With the usual depth: left 22, bottom 22 + 14 + 14 = 50, right 22, top 22 - 14 + 4 = 12.
        drawing.margin = {side, side + shadowDrop + depth, side, side - shadowDrop + 4};
        layers = raised(picture, size, depth);
    }
    drawing.margin = picture.sides("margin", drawing.margin);
    drawing.border = picture.sides("border", glm::vec4(0));
    // The file gives borders from the rectangle, the image counts them from its own rim. A border
    // of 0 on all sides means none and must stay 0.
    if (drawing.border != glm::vec4(0)) drawing.border += drawing.margin;
    drawing.pivot = picture.pair("pivot", drawing.pivot);

    const auto& margin = drawing.margin;
    const glm::ivec2 all = glm::ivec2(size + glm::vec2(margin.x + margin.z, margin.y + margin.w));
    drawing.image = Image(all.x, all.y);
    const glm::vec2 middle = glm::vec2(margin.x, margin.y) + size / 2.f;
    bool first = true;
    for (const auto& layer : layers) {
        paint(drawing.image, middle, layer, first);
        first = false;
    }
    Sheet sheet{drawing.image, middle, size, first};
    for (auto& fields : picture.list("draw"))
        sheet.draw(fields, {.ownColours = picture.text("over") == "own"});
    if (sheet.blank) throw picture.error("draws nothing: it needs \"draw\" or \"face\"");
    picture.finish();
    return drawing;
}
