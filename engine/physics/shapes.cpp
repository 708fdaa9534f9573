// What each kind of collider of the plane looks like in the world.
#include <polyclipping/clipper.hpp>

#include "engine/draw/tile_map.h"
#include "engine/physics/physics2d.h"

FIELDS_HERE(Collider)
FIELDS_HERE(CircleCollider)
FIELDS_HERE(SizedCollider)
FIELDS_HERE(BoxCollider)
FIELDS_HERE(CapsuleCollider)
FIELDS_HERE(PolygonCollider)
FIELDS_HERE(EdgeCollider)
FIELDS_HERE(TileCollider)

namespace {
// Writes down what a shape was made of; true when it differs from the last time.
template <class... T>
bool note(std::tuple<T&...> known, const std::type_identity_t<T>&... now) {
    // The tuple holds references, so the assignment below writes straight into the collider's own
    // fields. Their types are taken from it alone, which lets temporaries be passed as the new
    // values.
    if (known == std::tie(now...)) return false;
    known = std::tie(now...);
    return true;
}
bool note(Bounds2D& known, const Bounds2D& now) {
    return note(std::tie(known.min, known.max), now.min, now.max);
}

// Negative sizes stand for the rectangle's own.
Bounds2D boxOf(Vec2 size, const Bounds2D& frame) {
    Vec2 own = frame.size();
    // Each side is decided by itself: a size of (-1, 3) in a frame of 4 by 2 gives 4 by 3 around
    // the frame's center.
    return Bounds2D::around(frame.center(), {size.x < 0 ? own.x : size.x, size.y < 0 ? own.y : size.y});
}
}  // namespace

bool CircleCollider::reshaped() {
    Bounds2D around = ownArea();
    Vec2 own = around.size() * 0.5f;
    // A negative radius stands for the largest circle that fits the object's area: 6 by 4 gives 2.
    // The result is what is noted, so a change of the area counts as a change of shape.
    float now = radius < 0 ? std::min(own.x, own.y) : radius;
    return note(std::tie(known, center), now, around.center());
}

void CircleCollider::shape(Hulls& hulls, const Placing2D& at) {
    Vec2 middle = at(center), stretch = at.stretch();
    // A circle cannot become an ellipse, so the greater stretch wins: radius 2 stretched by (1, 3)
    // becomes 6.
    hulls.addHull({&middle, 1}, known * std::max(stretch.x, stretch.y));
}

bool SizedCollider::reshaped() { return note(known, boxOf(size, ownArea())); }

void BoxCollider::shape(Hulls& hulls, const Placing2D& at) {
    Vec2 corners[] = {at(known.min), at({known.max.x, known.min.y}), at(known.max),
                      at({known.min.x, known.max.y})};
    hulls.addHull(corners);
}

void CapsuleCollider::shape(Hulls& hulls, const Placing2D& at) {
    // Measured after stretching, so the longer side in the world decides which way the capsule
    // lies. A full size of 6 by 2 gives radius 1 and reach 2: ends 2 away from the middle, 6 long
    // in all.
    Vec2 stretch = at.stretch(), full = known.size() * stretch;
    bool lying = full.x > full.y;
    float radius = std::min(full.x, full.y) * 0.5f, reach = std::abs(full.x - full.y) * 0.5f;
    Vec2 along = normalized(lying ? at.x : at.y) * reach, middle = at(known.center());
    Vec2 ends[] = {middle - along, middle + along};
    // With equal sides both ends would fall together, so a single point makes a circle.
    hulls.addHull(std::span<const Vec2>(ends, reach > 0 ? 2 : 1), radius);
}

bool PolygonCollider::reshaped() {
    if (!note(std::tie(known), points)) return false;
    // Cutting into convex pieces is done just when the points change; shape reuses the pieces at
    // each new placing.
    pieces = convexPieces(points);
    return true;
}

void PolygonCollider::shape(Hulls& hulls, const Placing2D& at) {
    for (const auto& piece : pieces) {
        // Hulls are ranges in one shared list of points, so the start is taken before the piece's
        // points are added.
        int first = int(hulls.points.size());
        for (Vec2 point : piece) hulls.points.push_back(at(point));
        hulls.addHull(first, int(piece.size()), 0);
    }
}

bool EdgeCollider::reshaped() { return note(std::tie(known, knownRadius), points, radius); }

void EdgeCollider::shape(Hulls& hulls, const Placing2D& at) {
    if (known.size() < 2) return;
    for (Vec2 point : known) hulls.points.push_back(at(point));
    Vec2 stretch = at.stretch();
    float thick = std::max(knownRadius, 0.0f) * std::max(stretch.x, stretch.y);
    // Counts from point 0, so the hulls must come in empty. Neighbours share a point: 4 points
    // make 3 hulls, and the line below runs through the same 4 as one.
    for (size_t i = 0; i + 1 < known.size(); i++) hulls.addHull(int(i), 2, thick);
    hulls.lines.push_back({0, int(known.size()), thick, false});
}

bool TileCollider::reshaped() {
    Ref<TileMap> map = get<TileMap>();
    if (!map || !note(std::tie(known, side), map->rows, map->side)) return false;
    blocks.clear();
    outlines.clear();
    auto solid = [&](int x, int y) { return x < map->width() && map->at(x, y) && map->at(x, y)->solid; };
    ClipperLib::Clipper clipper;
    for (int y = 0; y < map->height(); y++)
        for (int x = 0; x < map->width(); x++) {
            // Solid tiles side by side in a row make one block: two solid, a gap and one solid
            // give 0 to 2 and 3 to 4.
            int end = x;
            while (solid(end, y)) end++;
            if (end == x) continue;
            blocks.push_back({Vec2(x, y) * side, Vec2(end, y + 1) * side});
            clipper.AddPath({{x, y}, {end, y}, {end, y + 1}, {x, y + 1}}, ClipperLib::ptSubject, true);
            // The loop's own step then passes over the tile at end, which is known not to be
            // solid.
            x = end;
        }
    ClipperLib::Paths paths;
    // Joining in whole tile numbers is exact and removes the edges between rows; the side is
    // multiplied in afterwards. A hole comes out as a path of its own.
    clipper.Execute(ClipperLib::ctUnion, paths, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
    for (const auto& path : paths) {
        outlines.emplace_back();
        for (const auto& corner : path) outlines.back().push_back(Vec2(corner.X, corner.Y) * side);
    }
    return true;
}

void TileCollider::shape(Hulls& hulls, const Placing2D& at) {
    for (const Bounds2D& block : blocks) {
        Vec2 corners[] = {at(block.min), at({block.max.x, block.min.y}), at(block.max),
                          at({block.min.x, block.max.y})};
        hulls.addHull(corners);
    }
    for (const auto& outline : outlines) {
        hulls.lines.push_back({int(hulls.points.size()), int(outline.size()), 0, true});
        // Mirroring turns the direction of an outline round, and the solver's lines are solid from
        // one side only, so the corners are taken backwards to keep that side outward.
        for (size_t i = 0; i < outline.size(); i++)
            hulls.points.push_back(at(at.mirrored() ? outline[outline.size() - 1 - i] : outline[i]));
    }
}
