#pragma once
// Mazes without a screen: rooms around the turning centre, and which of the walls between them stand.
#include <string>
#include <vector>

#include "engine/base/json.h"
#include "engine/base/math.h"

namespace puzzle::hole_rolling {

enum class MazeShape { rings, squares, combs };

constexpr int outside = -1;  // in place of a room

// A level as it is stored. Rooms and walls count as in the plan of its shape and size.
struct MazeLevel {
    int size = 1;
    int start = 0, hole = 0;
    std::vector<int> obstacles;
    std::string walls;  // one sign for each: '#' stands, '.' is open

    bool stands(int wall) const { return walls.at(size_t(wall)) == '#'; }
    RECORD(size, start, hole, obstacles, walls)
};

// All rooms and all walls that a maze may have, in units of the world.
struct MazePlan {
    struct Wall {
        int room, other;
        std::vector<Vec2> line;
    };

    MazePlan(MazeShape shape, int size);  // sizes: 1 to 4 for rings, 1 to 5 for the others

    std::vector<Vec2> rooms;  // their middles
    std::vector<Wall> walls;
    float pitch = 1;      // the width of a room
    float ballScale = 1;  // of ball and walls: the pitch, or less where doors are narrow
    float radius = 0;     // of the whole

    int roomAt(Vec2 place) const;
    // The standing walls, joined where one runs on into the next, so that the ball rolls over no seam.
    std::vector<std::vector<Vec2>> strokes(const MazeLevel& level) const;

private:
    void addRings(int count);
    void addTiles(int sides, Vec2 centre, float reach);
    void fitToScreen();
};

}  // namespace puzzle::hole_rolling
