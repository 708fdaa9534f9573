/*
 * Turns the drawn rows into objects when the component is created: walls, dots, and ghosts with
 * their waypoints. One pass over the signs builds walls and dots, and a second over the routes
 * looks up each letter in the same rows. All places come from one function, so walls, dots and
 * waypoints line up.
 */
#include "games/reaction/maze_eater/eater_maze.h"

#include "engine/draw/line.h"
#include "engine/physics/collider.h"
#include "games/reaction/maze_eater/maze_eater.h"

namespace reaction::maze_eater {

bool EaterMaze::isWall(int x, int y) const {
    // Outside the drawing there is no wall, which lets the runs below stop at its edges.
    return y >= 0 && y < int(rows.size()) && x >= 0 && x < int(rows[y].size()) && rows[y][x] == '#';
}

Vec2 EaterMaze::placeOf(int x, int y) const {
    // The height of -1 puts row 0 at the top, though y grows upwards in the world.
    return CellLayout{{int(rows[0].size()), int(rows.size())}, {1, -1}}.place({x, y});
}

void EaterMaze::created() {
    for (int y = 0; y < int(rows.size()); y++)
        for (int x = 0; x < int(rows[y].size()); x++) {
            char sign = rows[y][x];
            if (sign == '#') {  // one piece for each straight line
                int right = x, down = y;
                while (isWall(right + 1, y)) right++;
                while (isWall(x, down + 1)) down++;
                // Only the first sign of a run builds it: "#####" gives one piece from 0 to 4, and
                // the other four see a wall to their left. A corner can start a piece in both
                // directions.
                if (right > x && !isWall(x - 1, y)) buildWall(placeOf(x, y), placeOf(right, y));
                if (down > y && !isWall(x, y - 1)) buildWall(placeOf(x, y), placeOf(x, down));
            } else if (sign != ' ') {
                // Route letters come here too, so a little dot lies under each of them.
                bool power = sign == '*';
                Ref<Object> dot = copy(power ? powerDot : littleDot, power ? powerDots : littleDots);
                dot->setLocalPosition(deep(placeOf(x, y)));
            }
        }
    for (size_t i = 0; i < routes.size(); i++) buildGhost(routes[i], ghosts.at(i));
}

void EaterMaze::buildWall(Vec2 from, Vec2 to) {
    Ref<Object> made = copy(wall, walls);
    made->get<EdgeCollider>()->points = {from, to};
    for (auto& line : made->getAllBelow<Line>()) line->points = {deep(from), deep(to)};
}

void EaterMaze::buildGhost(const std::string& route, const Ref<Object>& ghost) {
    Ref<ScrGhost> made = copy(ghost, ghostsHere)->get<ScrGhost>();
    for (char mark : route)
        for (int y = 0; y < int(rows.size()); y++)
            if (size_t x = rows[y].find(mark); x != std::string::npos) {
                // The waypoints are put beside the ghost, not below it, so they stay where they
                // are as it swims.
                made->navArr.push_back(makeObject(std::string("Way ") + mark, ghostsHere));
                made->navArr.back()->setLocalPosition(deep(placeOf(int(x), y)));
            }
    // A route needs at least one letter that is in the drawing, or at(0) throws.
    made->object().setLocalPosition(made->navArr.at(0)->localPosition());
}

}  // namespace reaction::maze_eater
