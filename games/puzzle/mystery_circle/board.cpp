/*
 * Keeps the blocks in two forms that must agree: a list sorted by row and column, and a grid with
 * the id of the block on each cell. Changes reach the grid through fill(). Clearing takes two
 * calls: clearFullRows() hits the full rows and names what the bombs reach, and blast() with that
 * set hits the rest. Blocks left hanging come down only with fall().
 */
#include "games/puzzle/mystery_circle/board.h"

#include "games/kit/holds.h"

namespace puzzle::mystery_circle {

namespace {
constexpr Cell aboveAndBelow[] = {{0, 1}, {0, -1}};

void addOnce(std::vector<int>& ids, int id) {
    if (!holds(ids, id)) ids.push_back(id);
}
}  // namespace

const Block& Board::block(int id) const {
    // An unknown id finds the end of the list, and at() throws.
    return all.at(std::ranges::find(all, id, &Block::id) - all.begin());
}

int Board::cellsInRow(int y) const {
    int cells = 0;
    for (int x = 0; x < gridWidth; x++) cells += at({x, y}) != 0;
    return cells;
}

bool Board::isFree(int column, int width, int y) const {
    for (Cell cell{column, y}; cell.x < column + width; cell.x++)
        if (!grid.contains(cell) || grid[cell]) return false;
    return true;
}

std::pair<int, int> Board::range(int id) const {
    const Block& one = block(id);
    int first = one.column, last = one.column;
    while (isFree(first - 1, 1, one.row)) first--;
    while (isFree(last + one.width, 1, one.row)) last++;
    return {first, last};
}

// ---- Changes

void Board::fill(const Block& one, int id) {
    for (int i = 0; i < one.width; i++) grid[{one.column + i, one.row}] = id;
}

void Board::reorder() {
    std::ranges::sort(all, {}, [](const Block& one) { return std::pair(one.row, one.column); });
}

// The column must lie within range(id); it is not checked here. The list needs no new sorting, as
// a block cannot pass its neighbours within a gap.
void Board::slide(int id, int column) {
    Block& one = edit(id);
    fill(one, 0);
    one.column = column;
    fill(one, id);
}

void Board::remove(int id) {
    fill(block(id), 0);
    std::erase_if(all, [id](const Block& one) { return one.id == id; });
}

std::vector<int> Board::rise(const Row& entering) {
    std::vector<int> lost;
    for (const Block& one : all)
        if (one.row == gridHeight - 1) lost.push_back(one.id);
    // The top row has to go before the others rise, or it would be written outside the grid.
    for (int id : lost) remove(id);

    for (Block& one : all) one.row++;
    for (const Block& one : entering) all.emplace_back(one).row = 0;
    reorder();
    grid = {gridWidth, gridHeight};
    for (const Block& one : all) fill(one, one.id);
    return lost;
}

std::vector<int> Board::fall() {
    std::vector<int> moved;
    // From the lowest row up, so that whatever a block may land on has already fallen.
    for (Block& one : all) {
        if (!isFree(one.column, one.width, one.row - 1)) continue;
        fill(one, 0);
        while (isFree(one.column, one.width, one.row - 1)) one.row--;
        fill(one, one.id);
        moved.push_back(one.id);
    }
    reorder();
    return moved;
}

// ---- Full rows and bombs

Clearing Board::clearFullRows() {
    Clearing pass;
    for (int y = 0; y < gridHeight; y++) pass.rows += IsFullRowAt(y);

    // A bomb in a full row reaches only up and down: its row breaks anyway.
    Row inFullRows;
    std::vector<int> reached;
    for (const Block& one : all) {
        if (!IsFullRowAt(one.row)) continue;
        // Copied before the first hit, because hits empty the grid and the row would no longer
        // count as full.
        inFullRows.push_back(one);
        if (one.kind == Kind::BOMB) addTouched(one, aboveAndBelow, reached);
    }
    pass.blastSet = BombBlockFinder(std::move(reached));

    for (const Block& one : inFullRows) {
        std::erase(pass.blastSet, one.id);  // nothing is hit twice in one pass
        if (one.kind == Kind::BOMB) pass.blastSet.push_back(one.id);
        else hit(one.id, pass.damage);
    }
    return pass;
}

void Board::addTouched(const Block& bomb, CellSteps sides, std::vector<int>& ids) const {
    for (int i = 0; i < bomb.width; i++)
        for (Cell cell : grid.neighbours({bomb.column + i, bomb.row}, sides))
            if (grid[cell]) addOnce(ids, grid[cell]);
}

std::vector<int> Board::BombBlockFinder(std::vector<int> reached) const {
    // The list grows while it is read, so this goes by index. It ends even when two bombs touch
    // each other, as addOnce() takes no id twice.
    for (size_t i = 0; i < reached.size(); i++)
        if (const Block& one = block(reached[i]); one.kind == Kind::BOMB) addTouched(one, fourSides, reached);
    return reached;
}

Damage Board::blast(const std::vector<int>& blastSet) {
    Damage damage;
    for (int id : blastSet) hit(id, damage);
    return damage;
}

void Board::hit(int id, Damage& damage) {
    Block& one = edit(id);
    // With the counter at 1, the first hit cracks the stone and leaves 0; the next one breaks it.
    if (one.kind == Kind::STONE && one.hard_block_break_counter > 0) {
        one.hard_block_break_counter--;
        damage.cracked.push_back(id);
        return;
    }
    if (one.kind == Kind::BOMB) {
        damage.exploded.push_back(id);
    } else {
        damage.broken.push_back(id);
        damage.cells += one.width;
    }
    // This comes last, because the reference above points into the list that gets shorter here.
    remove(id);
}

}  // namespace puzzle::mystery_circle
