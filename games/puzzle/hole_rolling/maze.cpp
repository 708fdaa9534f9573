#include "games/puzzle/hole_rolling/maze.h"

#include <algorithm>

namespace puzzle::hole_rolling {
namespace {
constexpr float largestRadius = 4.55f;  // however it is turned, it stays on the screen
constexpr float widestRoom = 2.4f;

constexpr int roomsInRing[] = {4, 8, 16, 16};
constexpr float middleRoomRadius = 0.7f;  // in rooms, so that the ball fits through its doors
constexpr float arcStep = 5.625f;         // degrees; a quarter of the narrowest room

// The tiles whose middles lie within reach of the centre make a maze of that size.
struct Patch {
    Vec2 centre;
    float reach;
};
const Vec2 squareCorner{0.5f, 0.5f}, combCorner{0.5f, 0.288675f}, tileMiddle{0, 0};
const Patch squarePatches[] = {
    {tileMiddle, 1.5f}, {squareCorner, 2.2f}, {tileMiddle, 2.9f}, {squareCorner, 3.0f}, {tileMiddle, 3.2f}};
const Patch combPatches[] = {
    {tileMiddle, 1.1f}, {combCorner, 1.6f}, {tileMiddle, 2.1f}, {combCorner, 2.6f}, {tileMiddle, 3.1f}};
constexpr float combDoor = 0.7f;  // a side of a comb is much shorter than the comb is wide
constexpr int widestPatch = 5;    // tiles to each side

constexpr float sharpestJoint = 15;  // degrees

Vec2 polar(float radius, float angle) { return turned({radius, 0}, angle); }
bool meet(Vec2 a, Vec2 b) { return glm::distance(a, b) < 1e-3f; }

// Lengthens the stroke by a line that goes on where it ends.
bool runOn(std::vector<Vec2>& stroke, std::vector<Vec2> line) {
    if (meet(stroke.back(), line.back())) std::ranges::reverse(line);
    if (!meet(stroke.back(), line[0])) return false;
    const float bend = std::abs(signedAngle(stroke.back() - stroke[stroke.size() - 2], line[1] - line[0]));
    if (bend > sharpestJoint) return false;
    if (bend < 0.5f) stroke.pop_back();
    stroke.insert(stroke.end(), line.begin() + 1, line.end());
    return true;
}
}  // namespace

MazePlan::MazePlan(MazeShape shape, int size) {
    if (shape == MazeShape::rings) {
        addRings(size);
    } else {
        const Patch& patch = (shape == MazeShape::squares ? squarePatches : combPatches)[size - 1];
        addTiles(shape == MazeShape::squares ? 4 : 6, patch.centre, patch.reach);
    }
    fitToScreen();
    ballScale = shape == MazeShape::combs ? pitch * combDoor : pitch;
}

void MazePlan::addRings(int count) {
    auto addArc = [&](int room, int other, float distance, float from, float span) {
        walls.push_back({room, other, {}});
        for (float angle = 0; angle <= span; angle += arcStep)
            walls.back().line.push_back(polar(distance, from + angle));
    };
    rooms.emplace_back(0);
    int innerFirst = 0, innerCount = 1;
    for (int ring = 0; ring < count; ring++) {
        const int first = int(rooms.size()), inRing = roomsInRing[ring];
        const float inner = middleRoomRadius + float(ring), span = 360.0f / float(inRing);
        for (int i = 0; i < inRing; i++) {
            const float from = span * float(i);
            rooms.push_back(polar(inner + 0.5f, from + span / 2));
            addArc(first + i, innerFirst + i * innerCount / inRing, inner, from, span);
            walls.push_back(
                {first + i, first + (i + inRing - 1) % inRing, {polar(inner, from), polar(inner + 1, from)}});
            if (ring == count - 1) addArc(first + i, outside, inner + 1, from, span);
        }
        innerFirst = first;
        innerCount = inRing;
    }
}

void MazePlan::addTiles(int sides, Vec2 centre, float reach) {
    const float side = 360.0f / float(sides);
    for (int y = -widestPatch; y <= widestPatch; y++)
        for (int x = -widestPatch; x <= widestPatch; x++)
            if (Vec2 place = Vec2(x, 0) + polar(float(y), side) - centre; glm::length(place) < reach)
                rooms.push_back(place);

    const float toCorner = 0.5f / std::cos(radians(side / 2));
    for (int room = 0; room < int(rooms.size()); room++)
        for (int i = 0; i < sides; i++) {
            const float towards = side * float(i);
            const Vec2 here = rooms[room], beyond = here + polar(1, towards);
            const int other = meet(rooms[roomAt(beyond)], beyond) ? roomAt(beyond) : outside;
            if (other > room) continue;  // that one brings the wall
            walls.push_back(
                {room,
                 other,
                 {here + polar(toCorner, towards - side / 2), here + polar(toCorner, towards + side / 2)}});
        }
}

void MazePlan::fitToScreen() {
    for (const Wall& wall : walls)
        for (Vec2 point : wall.line) radius = std::max(radius, glm::length(point));
    pitch = std::min(largestRadius / radius, widestRoom);
    radius *= pitch;
    for (Vec2& room : rooms) room *= pitch;
    for (Wall& wall : walls)
        for (Vec2& point : wall.line) point *= pitch;
}

int MazePlan::roomAt(Vec2 place) const {
    return int(std::ranges::min_element(rooms, {}, [&](Vec2 room) { return glm::distance(room, place); }) -
               rooms.begin());
}

std::vector<std::vector<Vec2>> MazePlan::strokes(const MazeLevel& level) const {
    std::vector<std::vector<Vec2>> left, joined;
    for (int wall = 0; wall < int(walls.size()); wall++)
        if (level.stands(wall)) left.push_back(walls[wall].line);
    while (!left.empty()) {
        std::vector<Vec2> stroke = left.back();
        left.pop_back();
        for (int end = 0; end < 2; end++) {
            while (std::erase_if(left, [&](const auto& line) { return runOn(stroke, line); })) {
            }
            std::ranges::reverse(stroke);
        }
        joined.push_back(stroke);
    }
    return joined;
}

}  // namespace puzzle::hole_rolling
