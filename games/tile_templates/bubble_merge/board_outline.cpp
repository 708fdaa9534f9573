/*
 * Builds a board from its shape: each wall becomes a closed edge collider, the areas are cut into
 * triangles, and gravity zones are copied from templates. The first wall is the outer rim and the
 * last of several is the island. paint then draws from the stored walls and patches. Call build
 * once for each object, since colliders, zones and extent add up.
 */
#include "games/tile_templates/bubble_merge/board_outline.h"

#include "engine/physics/collider.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr float wallWidth = 0.2f, edgeWidth = 0.06f, lightWidth = 0.05f;

void stroke(Painter& painter, const Wall& wall, float width, Color color) {
    std::vector<Painter::LinePoint> points;
    for (Vec2 point : wall) points.push_back({deep(point), width, color});
    painter.line(points, true);
}
}  // namespace

void BoardOutline::build(const MCPLevelShape& shape) {
    floor = shape.floor();
    for (const Wall& wall : floor.walls) {
        EdgeCollider& collider = object().add<EdgeCollider>();
        collider.points = wall;
        // The first point is repeated to close the ring, or bubbles could slip out between the
        // last corner and the first.
        collider.points.push_back(wall.front());
        for (Vec2 point : wall) extent.add(deep(point));
    }
    // Waits for the loop above, because fill needs the full extent.
    ground = fill(floor.walls.front(), Color::white);
    if (floor.walls.size() > 1) island = fill(floor.walls.back(), wallColor);

    for (const MCPLevelShape::Field& field : shape.fields) {
        Ref<Object> zone = copy(field.round ? roundField : boxField, deep(field.at),
                                turnFromAngles({0, 0, field.turn}), Ref<Object>(object()));
        zone->setLocalScale(deep(field.size, 1));
    }
}

BoardOutline::Patch BoardOutline::fill(const Wall& wall, Color color) const {
    const Vec3 size = extent.size();
    // One divisor for both axes keeps the picture undistorted: on a board of 6 by 8, x runs from
    // 0.125 to 0.875 and y from 0 to 1.
    const float side = std::max(size.x, size.y);
    Patch patch;
    for (const Wall& piece : convexPieces(wall)) {
        const auto first = uint32_t(patch.corners.size());
        for (Vec2 point : piece)
            patch.corners.push_back({deep(point), Vec2(deep(point) - extent.center()) / side + 0.5f, color});
        // A fan from the first corner, valid because the piece is convex: five corners give 0-1-2,
        // 0-2-3 and 0-3-4.
        for (uint32_t i = 2; i < piece.size(); i++)
            patch.triangles.insert(patch.triangles.end(), {first, first + i - 1, first + i});
    }
    return patch;
}

// The floor covers the inner half of the rim, so that bubbles bounce exactly where the wall is seen.
void BoardOutline::paint(Painter& painter) {
    if (floor.walls.empty()) return;
    stroke(painter, floor.walls.front(), 2 * (wallWidth + edgeWidth), edgeColor);
    stroke(painter, floor.walls.front(), 2 * wallWidth, wallColor);
    painter.triangles(floorPicture, ground.corners, ground.triangles);
    if (!island.corners.empty()) painter.triangles({}, island.corners, island.triangles);
    for (const Wall& wall : floor.walls) stroke(painter, wall, lightWidth, lightColor);
}

}  // namespace tile_templates::bubble_merge
