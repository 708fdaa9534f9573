#pragma once
// A level's ground without physics.
#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace reaction::dungeon_explorer {

// Drawn from the top. '#' is ground, 's' the start, '*' a star, 'l' a lantern. One thing walks to and fro
// between two 'w', another flies between two 'f'; from left to right, the first two belong together, and so
// on.
struct Level {
    std::vector<std::string> rows;
    RECORD(rows)
};

class Cave {
public:
    Cave() = default;
    explicit Cave(const Level& level);

    std::vector<std::string> rows;  // from the top, with solid ground all around

    std::vector<Cell> find(char sign) const;  // from left to right; cells count from the lower left
    bool open(Cell cell) const;
    bool stands(Cell cell) const;  // the explorer fits in, with ground below
};

}  // namespace reaction::dungeon_explorer
