#pragma once
// The rules of the sliding rows: blocks one row high slide sideways and fall, full rows break, bombs blast
// what they touch. Row 0 is the lowest.
#include <optional>
#include <vector>

#include "games/kit/cell_board.h"

namespace puzzle::mystery_circle {

constexpr int gridWidth = 8, gridHeight = 12;
constexpr int warningRow = 8, endRow = 9;

enum class Kind { NOT, BOMB, STONE };

struct Block {
    int column = 0;  // of its leftmost cell
    int width = 1;
    Kind kind = Kind::NOT;
    int row = 0;
    int id = 0;                        // from 1, once it belongs to a game
    int hard_block_break_counter = 1;  // hits that a stone still takes before it breaks
};
using Row = std::vector<Block>;

// What one hit did to some blocks, by their ids.
struct Damage {
    std::vector<int> broken, cracked, exploded;
    int cells = 0;  // of the broken ones: only they score
};

struct Clearing {
    int rows = 0;
    Damage damage;
    std::vector<int> blastSet;  // still stands, until blast() is called
};

struct Move {
    int id, column;
};

class Board {
public:
    const std::vector<Block>& blocks() const { return all; }  // row by row from the lower left
    const Block& block(int id) const;
    int at(Cell cell) const { return grid.contains(cell) ? grid[cell] : 0; }  // an id, or 0
    bool IsFullRowAt(int y) const { return cellsInRow(y) == gridWidth; }
    bool isEmptyRow(int y) const { return cellsInRow(y) == 0; }
    std::pair<int, int> range(int id) const;  // the first and the last column that it can slide to

    void slide(int id, int column);
    void remove(int id);
    // All go up by one and the row enters below. Answers those that were pushed out at the top.
    std::vector<int> rise(const Row& entering);
    std::vector<int> fall();  // answers those that moved
    Clearing clearFullRows();
    Damage blast(const std::vector<int>& blastSet);

private:
    Block& edit(int id) { return const_cast<Block&>(block(id)); }
    int cellsInRow(int y) const;
    bool isFree(int column, int width, int y) const;
    void fill(const Block& block, int id);
    void reorder();
    void addTouched(const Block& bomb, CellSteps sides, std::vector<int>& ids) const;
    std::vector<int> BombBlockFinder(std::vector<int> reached) const;
    void hit(int id, Damage& damage);

    std::vector<Block> all;
    CellBoard<int> grid{gridWidth, gridHeight};
};

}  // namespace puzzle::mystery_circle
