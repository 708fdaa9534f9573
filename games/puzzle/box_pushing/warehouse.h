#pragma once
// The rules of box pushing, without a screen.
#include <map>
#include <set>

#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace puzzle::box_pushing {

// Each string is a column, from the bottom up: "#" wall, "A" player, "B" box, "T" target, all else floor.
struct Level {
    std::vector<std::string> map;
    int left_top_x = -5, left_top_y = -4;  // the cell of the first sign
    RECORD(map, left_top_x, left_top_y)
};

class Warehouse {
public:
    Warehouse() = default;
    explicit Warehouse(const Level& level);

    std::vector<Cell> ground;  // every cell that has a sign
    std::set<Cell> wall_pos_set;
    std::vector<Cell> tar_pos_list;
    std::map<Cell, int> pos_box_map;  // each box keeps its number
    Cell player;

    bool IsWall(Cell cell) const { return wall_pos_set.contains(cell); }
    bool IsBox(Cell cell) const { return pos_box_map.contains(cell); }
    bool isTarget(Cell cell) const { return std::ranges::count(tar_pos_list, cell) > 0; }

    enum class Step { refused, walked, pushed };
    Step step(Cell direction);
    int filledTargets() const;
    bool solved() const { return filledTargets() == int(tar_pos_list.size()); }
};

}  // namespace puzzle::box_pushing
