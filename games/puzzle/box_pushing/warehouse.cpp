/*
 * Reads a level's signs into sets of cells and plays steps on them. The player and the boxes
 * change afterwards, while ground, walls and targets stay as read, so a house is solved or not by
 * its box positions alone.
 */
#include "games/puzzle/box_pushing/warehouse.h"

namespace puzzle::box_pushing {

Warehouse::Warehouse(const Level& level) {
    for (int column = 0; column < int(level.map.size()); column++)
        for (int row = 0; row < int(level.map[column].size()); row++) {
            const Cell cell{level.left_top_x + column, level.left_top_y + row};
            ground.push_back(cell);
            switch (level.map[column][row]) {
                case '#':
                    wall_pos_set.insert(cell);
                    break;
                case 'A':
                    player = cell;
                    break;
                case 'B':
                    // The size before insertion is the number: 0, 1, 2 in the order of reading.
                    pos_box_map.emplace(cell, int(pos_box_map.size()));
                    break;
                case 'T':
                    tar_pos_list.push_back(cell);
                    break;
            }
        }
}

Warehouse::Step Warehouse::step(Cell direction) {
    const Cell ahead = player + direction, beyond = ahead + direction;
    // Everything is checked before anything changes, so a refused step leaves the house as it was.
    if (IsWall(ahead) || (IsBox(ahead) && (IsWall(beyond) || IsBox(beyond)))) return Step::refused;
    player = ahead;
    if (!IsBox(ahead)) return Step::walked;
    // The number moves along to the new cell, and must be copied before the old entry goes.
    pos_box_map[beyond] = pos_box_map[ahead];
    pos_box_map.erase(ahead);
    return Step::pushed;
}

int Warehouse::filledTargets() const {
    return int(std::ranges::count_if(tar_pos_list, [&](Cell cell) { return IsBox(cell); }));
}

}  // namespace puzzle::box_pushing
