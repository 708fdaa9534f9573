#pragma once
// A level's ground without physics: rooms in a row, and the way through them.
#include <optional>

#include "engine/base/json.h"
#include "games/kit/cell_board.h"

namespace reaction::dungeon_explorer {

// Drawn from the top, with an entrance at either side. '#' is ground, '*' a star, 'l' a lantern. One thing
// walks to and fro between two 'w', another flies between two 'f'.
struct Room {
    int from = 1;  // the first level that has it
    std::vector<std::string> rows;
    RECORD(from, rows)
};

// One that nobody has seen before, as hard as this level, and never a trap.
std::optional<Room> drawRoom(int level);

// What the child does next: −1 left, 1 right.
struct Push {
    int way = 0;
    bool jumps = false;
    bool operator==(const Push&) const = default;
};
struct Step {
    Cell to;
    Push push;
};

class Cave {
public:
    Cave() = default;
    explicit Cave(const std::vector<Room>& rooms);

    std::vector<std::string> rows;  // from the top, with solid ground all around

    std::vector<Cell> find(char sign) const;  // from left to right; cells count from the lower left
    bool open(Cell cell) const;
    bool stands(Cell cell) const;   // the explorer fits in, with ground below
    Cell footing(Cell cell) const;  // where one lands that falls from there

    // The shortest way to the ground below one of these; empty when there is none, or it is already there.
    std::vector<Step> wayTo(Cell from, const std::vector<Cell>& goals) const;
    std::vector<Cell> reachable(Cell from) const;
    bool fair() const;  // each star can be reached from the start, and nobody gets stuck

private:
    std::vector<Step> stepsFrom(Cell cell) const;
    bool free(Cell from, Cell to) const;  // the whole box
    char& at(Cell cell) { return rows[rows.size() - 1 - size_t(cell.y)][size_t(cell.x)]; }
};

}  // namespace reaction::dungeon_explorer
