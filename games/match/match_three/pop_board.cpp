/*
 * Lets sweets fall, finds runs of one colour, clears them with all that this sets off, and judges
 * swaps. A caller repeats Fill until nothing moves, then calls ClearAllMatchedSweet, and starts
 * again as long as that clears something, since clearing leaves holes; only a board at rest is
 * ready for hasSwap or a swap. The grid and the list of changes go together: swapMatches alone
 * leaves no note, because it undoes its own swap, and shuffle notes just the arrangement it ends
 * with.
 */
#include "games/match/match_three/pop_board.h"

#include <algorithm>

namespace match::match_three {

namespace {
constexpr int sizeWithBarriers = 6;
constexpr int sizeWithAllColors = 7;  // with barriers on a smaller board there is one colour less
// Counts the cells of both runs, so three in a row with two more across it are enough.
constexpr size_t rainbowRun = 5;
}  // namespace

// The shorter side decides: 6 by 8 gets stones in columns 0, 2 and 4 and one colour less, 7 by 7
// gets four stones and keeps its colours. Row 0 stays free of stones because new sweets come in
// there. All other cells are empty until Fill is called.
PopBoard::PopBoard(int columns, int rows, int colors) : colorCount(colors), sweets(columns, rows) {
    int side = std::min(columns, rows);
    if (side < sizeWithBarriers) return;
    if (side < sizeWithAllColors) colorCount--;
    for (int x = 0; x < columns; x += 2) CreateNewSweet({x, randomInt(1, rows)}, SweetsType::BARRIER);
}

std::optional<Cell> PopBoard::find(int id) const {
    // Empty cells have the id 0, so a search for 0 would find one of them; real ids start at 1.
    if (id <= 0) return {};
    return sweets.find([id](const Sweet& sweet) { return sweet.id == id; });
}

void PopBoard::CreateNewSweet(Cell cell, SweetsType type, ColorType color) {
    // Replaces what lies there without a note of clearing, so the cell should be empty by then.
    sweets[cell] = {type, color, ++lastId};
    changes.push_back({Change::made, at(cell), cell});
}

// ---- Falling

void PopBoard::move(Cell from, Cell to) {
    sweets[to] = std::exchange(sweets[from], {});
    changes.push_back({Change::moved, at(to), to});
}

bool PopBoard::Fill() {
    bool moved = false;
    // From the bottom up, so that a sweet lands in a row already dealt with and moves only once
    // per step, while the one above it can follow into the freed cell.
    for (int y = rows() - 2; y >= 0; y--)
        for (int x = 0; x < columns(); x++) {
            if (!at({x, y}).CanMove()) continue;
            std::optional<Cell> goal = Cell{x, y + 1};
            if (at(*goal).type != SweetsType::EMPTY) goal = diagonalBelow({x, y});
            if (!goal) continue;
            move({x, y}, *goal);
            moved = true;
        }
    for (int x = 0; x < columns(); x++) {
        if (at({x, 0}).type != SweetsType::EMPTY) continue;
        Sweet sweet{SweetsType::NORMAL, ColorType(randomInt(0, colorCount)), ++lastId};
        // The drop starts in row -1, outside the grid, so it is noted by hand instead of through
        // move().
        changes.push_back({Change::made, sweet, {x, -1}});
        changes.push_back({Change::moved, sweet, {x, 0}});
        sweets[{x, 0}] = sweet;
        moved = true;
    }
    return moved;
}

// Sweets slide sideways only to where nothing can fall from above.
std::optional<Cell> PopBoard::diagonalBelow(Cell cell) const {
    for (int x : {cell.x - 1, cell.x + 1}) {
        Cell below{x, cell.y + 1};
        if (!IsMove(below) || at(below).type != SweetsType::EMPTY) continue;
        // Climbs the neighbouring column to the first thing that isn't empty. If that is a stone,
        // nothing can fall past it and the sweet may slide in; if it is a sweet or the open top,
        // the hole will be filled from above.
        int y = cell.y;
        while (y >= 0 && at({x, y}).type == SweetsType::EMPTY) y--;
        if (y >= 0 && !at({x, y}).CanMove()) return below;
    }
    return {};
}

// ---- Matching

void PopBoard::collect(std::vector<Cell>& run, Cell from, int dx, int dy, ColorType color) const {
    // Leaves out the starting cell and stops at the edge, a stone, a hole or another colour. A
    // rainbow candy has the colour ANY and so never extends a run of an ordinary colour.
    for (Cell cell{from.x + dx, from.y + dy}; IsMove(cell); cell = {cell.x + dx, cell.y + dy}) {
        if (!at(cell).CanColor() || at(cell).color != color) return;
        run.push_back(cell);
    }
}

// The run in one direction, then the first one across it that has two more.
std::vector<Cell> PopBoard::matchAlong(Cell cell, int dx, int dy) const {
    ColorType color = at(cell).color;
    std::vector<Cell> run{cell};
    collect(run, cell, -dx, -dy, color);
    collect(run, cell, dx, dy, color);
    if (run.size() < 3) return {};
    for (Cell member : run) {
        std::vector<Cell> across;
        // Swapping dx and dy turns the direction by a right angle: a run along 1, 0 is searched
        // along 0, 1.
        collect(across, member, -dy, -dx, color);
        collect(across, member, dy, dx, color);
        if (across.size() < 2) continue;
        run.insert(run.end(), across.begin(), across.end());
        // Needed right after the insert, which may move the storage that the loop is walking
        // through.
        break;
    }
    return run;
}

std::vector<Cell> PopBoard::MatchSweets(Cell cell) const {
    if (!at(cell).CanColor()) return {};
    std::vector<Cell> run = matchAlong(cell, 1, 0);
    return run.empty() ? matchAlong(cell, 0, 1) : run;
}

// ---- Clearing

bool PopBoard::ClearAllMatchedSweet() {
    bool cleared = false;
    for (int y = 0; y < rows(); y++)
        for (int x = 0; x < columns(); x++) {
            std::vector<Cell> run = MatchSweets({x, y});
            if (run.empty()) continue;
            Cell rainbow = run[randomInt(0, int(run.size()) - 1)];
            // ClearSweet must be called for each cell, even after one has succeeded; |= doesn't
            // skip it as || would.
            for (Cell cell : run) cleared |= ClearSweet(cell);
            if (run.size() >= rainbowRun) CreateNewSweet(rainbow, SweetsType::RAINBOWCANDY, ColorType::ANY);
        }
    return cleared;
}

bool PopBoard::ClearSweet(Cell cell, ColorType clearColor) {
    Sweet sweet = at(cell);
    if (!sweet.CanClear()) return false;
    // Emptied before the effects below: ClearRow and the others come back to this cell and have to
    // find nothing there, or the calls would never end.
    sweets[cell] = {};
    changes.push_back({Change::cleared, sweet, cell, !IsRefresh});
    if (sweet.type == SweetsType::ROW_CLEAR) ClearRow(cell.y);
    if (sweet.type == SweetsType::COLUMN_CLEAR) ClearColumn(cell.x);
    if (sweet.type == SweetsType::RAINBOWCANDY) ClearColor(clearColor);
    ClearBarrier(cell);
    return true;
}

void PopBoard::ClearBarrier(Cell cell) {
    for (Cell beside : sweets.neighbours(cell)) {
        if (at(beside).type != SweetsType::BARRIER) continue;
        // Doesn't go through ClearSweet, so a stone broken here doesn't break the stones next to
        // it.
        changes.push_back({Change::cleared, std::exchange(sweets[beside], {}), beside, !IsRefresh});
    }
}

void PopBoard::ClearColor(ColorType color) {
    for (int x = 0; x < columns(); x++)
        for (int y = 0; y < rows(); y++)
            if (at({x, y}).CanColor() && (color == ColorType::ANY || at({x, y}).color == color))
                ClearSweet({x, y});
}

void PopBoard::ClearRow(int row) {
    for (int x = 0; x < columns(); x++) ClearSweet({x, row});
}

void PopBoard::ClearColumn(int column) {
    for (int y = 0; y < rows(); y++) ClearSweet({column, y});
}

// ---- Swapping

void PopBoard::swapSweets(Cell a, Cell b) {
    std::swap(sweets[a], sweets[b]);
    changes.push_back({Change::moved, at(a), a});
    changes.push_back({Change::moved, at(b), b});
}

PopBoard::Swap PopBoard::ExChangeSweets(Cell a, Cell b) {
    if (!at(a).CanMove() || !at(b).CanMove()) return Swap::impossible;
    swapSweets(a, b);
    bool rainbow = false;
    // With two rainbow candies the first pass clears by the colour ANY and takes the other one
    // along, so the second pass finds an empty cell.
    for (Cell cell : {b, a}) {
        Cell other = cell == a ? b : a;
        if (at(cell).type != SweetsType::RAINBOWCANDY) continue;
        rainbow = true;
        if (at(other).CanClear()) ClearSweet(cell, at(other).color);
    }
    // On a board without matches a new run must pass through one of the two cells, so checking
    // these is enough.
    if (!rainbow && MatchSweets(a).empty() && MatchSweets(b).empty()) return Swap::rejected;
    ClearAllMatchedSweet();
    return Swap::stands;
}

bool PopBoard::swapMatches(Cell a, Cell b) {
    if (!at(a).CanMove() || !at(b).CanMove()) return false;
    if (at(a).type == SweetsType::RAINBOWCANDY || at(b).type == SweetsType::RAINBOWCANDY) return true;
    // Swapped directly and not by swapSweets, which would leave notes of a swap that nobody made.
    std::swap(sweets[a], sweets[b]);
    bool matches = !MatchSweets(a).empty() || !MatchSweets(b).empty();
    std::swap(sweets[a], sweets[b]);
    return matches;
}

bool PopBoard::hasSwap() const {
    PopBoard trial = *this;
    for (int y = 0; y < rows(); y++)
        for (int x = 0; x < columns(); x++)
            for (const Cell other : {Cell{x + 1, y}, Cell{x, y + 1}})
                if (IsMove(other) && trial.swapMatches({x, y}, other)) return true;
    return false;
}

// Only sweets change places; stones and holes stay. An arrangement is taken if nothing matches yet
// and some swap would. If none of the tries gives one, the last stays.
void PopBoard::shuffle() {
    constexpr int tries = 1000;
    const std::vector<Cell> cells = sweets.findAll([](const Sweet& sweet) { return sweet.CanMove(); });
    auto matched = [&] {
        return std::any_of(cells.begin(), cells.end(), [&](Cell cell) { return !MatchSweets(cell).empty(); });
    };
    std::vector<Sweet> before;
    for (Cell cell : cells) before.push_back(at(cell));
    for (int i = 0; i < tries; i++) {
        std::vector<Sweet> mixed = shuffled(before);
        for (size_t k = 0; k < cells.size(); k++) sweets[cells[k]] = mixed[k];
        if (!matched() && hasSwap()) break;
    }
    for (Cell cell : cells) changes.push_back({Change::moved, at(cell), cell});
}

}  // namespace match::match_three
