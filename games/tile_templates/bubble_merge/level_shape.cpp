/*
 * Turns a level's corner lists into smooth closed walls and tells where a point lies among them.
 * floor() rounds the rim and, if there is one, the island. The queries then walk the edges of both
 * alike, so an island needs no code of its own.
 */
#include "games/tile_templates/bubble_merge/level_shape.h"

#include "games/kit/way.h"

namespace tile_templates::bubble_merge {
namespace {
constexpr int curveSteps = 6;
constexpr float mostOfEdge = 0.48f;  // that one curve takes, so that two never meet

Wall roundedWall(const Wall& corners, float rounding) {
    return withRoundCorners(
        corners, {.reach = rounding, .mostOfLeg = mostOfEdge, .steps = curveSteps, .closed = true});
}

template <class Visit>
void eachEdge(const std::vector<Wall>& walls, Visit visit) {
    for (const Wall& wall : walls)
        for (size_t i = 0, before = wall.size() - 1; i < wall.size(); before = i++)
            visit(wall[before], wall[i]);
}
}  // namespace

// Counts the edges that a ray to the right of the point crosses; odd is inside. From within an
// island it may cross the island once and the rim once, so that is outside. Level edges fail the
// first test, which keeps the division from 0.
bool Floor::contains(Vec2 point) const {
    bool inside = false;
    eachEdge(walls, [&](Vec2 a, Vec2 b) {
        if ((a.y > point.y) != (b.y > point.y) && point.x < a.x + (b.x - a.x) * (point.y - a.y) / (b.y - a.y))
            inside = !inside;
    });
    return inside;
}

// Needs a first wall with at least one point, where the search starts.
Vec2 Floor::closestWallPoint(Vec2 point) const {
    Vec2 best = walls.front().front();
    eachEdge(walls, [&](Vec2 a, Vec2 b) {
        const Vec2 near = mix(a, b, glm::dot(point - a, b - a) / glm::dot(b - a, b - a));
        if (glm::distance(near, point) < glm::distance(best, point)) best = near;
    });
    return best;
}

float Floor::roomAt(Vec2 point) const {
    return glm::distance(point, closestWallPoint(point)) * (contains(point) ? 1.0f : -1.0f);
}

Floor MCPLevelShape::floor() const {
    Floor made{{roundedWall(corners, rounding)}};
    if (!island.empty()) made.walls.push_back(roundedWall(island, rounding));
    return made;
}

}  // namespace tile_templates::bubble_merge
