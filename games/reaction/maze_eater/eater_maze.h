#pragma once
#include "engine/world/world.h"
#include "games/kit/cell_board.h"

namespace reaction::maze_eater {

// Builds a maze from a drawing, around its object's place. Every second sign of every second row is open, and
// the fish starts in the middle.
//
//     rows: ["#######",     '#' wall, '.' dot, '*' big dot, ' ' nothing
//            "#a...b#",
//            "#.###.#",
//            "#d.*.c#",
//            "#######"]
//     routes: [abcd]        one for each ghost; its letters stand where it turns, on a dot
class EaterMaze : public Component {
public:
    std::vector<std::string> rows, routes;
    Ref<Object> wall, littleDot, powerDot;  // templates
    std::vector<Ref<Object>> ghosts;        // templates, one for each route
    Ref<Object> walls, littleDots, powerDots, ghostsHere;

    void created() override;
    FIELDS(rows, routes, wall, littleDot, powerDot, ghosts, walls, littleDots, powerDots, ghostsHere)

private:
    bool isWall(int x, int y) const;
    Vec2 placeOf(int x, int y) const;
    void buildWall(Vec2 from, Vec2 to);
    void buildGhost(const std::string& route, const Ref<Object>& ghost);
};

}  // namespace reaction::maze_eater
