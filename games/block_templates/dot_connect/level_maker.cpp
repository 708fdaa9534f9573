/*
 * Builds the text of all levels, pack by pack. For each one makeLevel scatters obstacles, covers
 * the open cells with ways, and lets Solver count how the dots can be joined; a board with exactly
 * one solution that has not been made before is written out. The set of made boards is shared by
 * all bundles, so a change to an early one can also change what later ones get.
 */
#include "games/block_templates/dot_connect/level_maker.h"

#include <set>

#include "engine/base/random.h"
#include "games/block_templates/block_kit/level_text.h"
#include "games/block_templates/block_kit/saving.h"
#include "games/block_templates/dot_connect/level_data.h"

namespace block_templates::dot_connect {
namespace {
constexpr int levelsInPack = 30;
constexpr size_t shortestLine = 3;
constexpr int mostLines = 10;  // as many as there are colours
constexpr int changesPerCell = 60, triesPerLineCount = 400;
// A search that runs past this limit counts as a failure, so the board is dropped even if it had
// one solution.
constexpr int mostSearchSteps = 30'000;

struct Stage {
    int columns, rows, lines, obstacles;
};
struct BundlePlan {
    const char* name;
    int obstacle;
    Stage stages[6];  // each pack begins with one, and ends with the next
};
const BundlePlan bundlePlans[] = {
    {"rainbow",
     openCell,
     {{3, 3, 3, 0}, {4, 4, 4, 0}, {5, 5, 5, 0}, {6, 6, 6, 0}, {7, 7, 7, 0}, {8, 8, 8, 0}}},
    {"stones",
     blockCell,
     {{4, 3, 2, 1}, {5, 4, 3, 2}, {6, 5, 4, 3}, {7, 6, 6, 3}, {8, 7, 7, 4}, {8, 8, 8, 5}}},
    {"islands",
     blankCell,
     {{4, 4, 3, 2}, {5, 5, 4, 3}, {6, 6, 5, 4}, {7, 6, 6, 5}, {8, 7, 7, 6}, {9, 7, 8, 7}}},
    {"rivers",
     openCell,
     {{5, 3, 3, 0}, {6, 4, 4, 0}, {7, 5, 5, 0}, {8, 5, 6, 0}, {9, 6, 7, 0}, {9, 7, 8, 0}}},
};

using Values = CellBoard<int>;

// ---- Covering a board

// Holes lie along the edge, where they give the board a shape. None touches another obstacle by a corner
// alone.
Values drawBoard(const Stage& stage, int obstacle, Random& random) {
    Values values(stage.columns, stage.rows, openCell);
    auto isOpen = [&](Cell cell) { return values.contains(cell) && values[cell] == openCell; };
    // True if the cell would meet an obstacle diagonally with both cells between them open. With
    // an obstacle at 1,1 the cell 2,2 is refused while 1,2 and 2,1 are open, but this corner no
    // longer forbids it once either is filled.
    auto pinches = [&](Cell cell, Cell corner) {
        return !isOpen(cell + corner) && isOpen(cell + Cell{corner.x, 0}) && isOpen(cell + Cell{0, corner.y});
    };
    // Each cell is looked at once, so a board can end up with fewer obstacles than the stage asks
    // for.
    for (int left = stage.obstacles; Cell cell : shuffled(values.cells(), random)) {
        if (left == 0) break;
        // A cell on the edge has a side that is not open, and so has one beside an earlier hole,
        // which lets holes grow inwards.
        if (obstacle == blankCell &&
            std::ranges::all_of(fourSides, [&](Cell step) { return isOpen(cell + step); }))
            continue;
        if (pinches(cell, {1, 1}) || pinches(cell, {1, -1}) || pinches(cell, {-1, 1}) ||
            pinches(cell, {-1, -1}))
            continue;
        values[cell] = obstacle;
        left--;
    }
    return values;
}

// Whether the way can go on with these cells and stay clear of itself.
bool canTake(const Way& way, std::span<const Cell> more) {
    // The one touch allowed is the joint at the tip. For a way 0,0 1,0 1,1 the cell 0,1 touches
    // both 1,1 and 0,0, which makes two, so it is refused.
    int touches = 0;
    for (Cell added : more)
        touches += int(std::ranges::count_if(way, [&](Cell own) { return areNeighbours(own, added); }));
    return touches == 1;
}

// Every cell begins as a way. Where two ends meet they join, or one takes a cell from the other.
std::vector<Way> cover(const std::vector<Cell>& cells, size_t lines, Random& random) {
    std::vector<Way> ways;
    for (Cell cell : cells) ways.push_back({cell});
    // The number of tries is fixed, so more ways than `lines` may be left; makeLevel throws such a
    // result away.
    for (size_t left = changesPerCell * cells.size(); left > 0; left--) {
        Way& taker = ways[randomInt(0, int(ways.size()), random)];
        if (randomChance(0.5f, random)) std::ranges::reverse(taker);
        const Cell wanted = taker.back() + pick(fourSides, random);
        const auto giver = std::ranges::find_if(
            ways, [&](const Way& way) { return way.front() == wanted || way.back() == wanted; });
        // Nothing is at this cell but an obstacle, the outside or the middle of a way, or else the
        // taker would bite its own end.
        if (giver == ways.end() || &*giver == &taker) continue;
        if (giver->front() != wanted) std::ranges::reverse(*giver);

        // Ways merge only until `lines` are left. After that they just trade cells, which evens
        // out their lengths. `taker` must not be used after the erase, which moves the elements
        // behind it.
        if (ways.size() > lines && canTake(taker, *giver)) {
            taker.insert(taker.end(), giver->begin(), giver->end());
            ways.erase(giver);
        } else if (giver->size() > std::min(shortestLine, taker.size()) && canTake(taker, {&wanted, 1})) {
            // A giver shrinks below three cells only in favour of a taker that is shorter still,
            // and one with a single cell gives nothing, so no way is ever emptied.
            taker.push_back(wanted);
            giver->erase(giver->begin());
        }
    }
    return ways;
}

// ---- Counting the ways to join the dots, detours aside

class Solver {
public:
    Solver(const Values& values, std::vector<Way> all) : columns(values.columns), ways(std::move(all)) {
        // The order of the lines does not change which solutions exist, only how many steps it
        // takes to find them.
        std::ranges::stable_sort(ways, {}, &Way::size);
        for (Cell cell : values.cells()) {
            if (cell.x > 0) notFirstColumn |= bit(cell);
            if (values[cell] == openCell) open |= bit(cell);
        }
        // Dots are not free cells, so no line can pass through one; a goal is therefore tested
        // apart from `free`.
        for (const Way& way : ways) open &= ~(bit(way.front()) | bit(way.back()));
    }
    bool hasOneSolution() {
        walk(0, bit(ways[0].front()), 0, open);
        return solutions == 1 && steps <= mostSearchSteps;
    }

private:
    using Cells = uint64_t;  // a bit for each

    // The board must have no more than 64 cells. The stages reach that limit with 8 by 8, and 9 by
    // 7 gives 63.
    Cells bit(Cell cell) const { return Cells(1) << (cell.y * columns + cell.x); }
    // The mask keeps rows apart. With 4 columns, bit 3 ends row 0, and shifting it left gives bit
    // 4, the start of row 1, which is no neighbour.
    Cells around(Cells cells) const {
        return cells << columns | cells >> columns | (cells << 1 & notFirstColumn) |
               (cells & notFirstColumn) >> 1;
    }
    // Spreads from `reached` over free cells until it lies beside the goal or stops growing.
    bool leadsTo(Cells reached, Cells goal, Cells free) const {
        for (Cells before = 0; reached != before && !(around(reached) & goal);) {
            before = reached;
            reached |= around(reached) & free;
        }
        return around(reached) & goal;
    }
    // `passed` are the cells beside the way so far: to enter one would be a detour.
    void walk(size_t line, Cells tip, Cells passed, Cells free) {
        if (solutions > 1 || ++steps > mostSearchSteps) return;
        const Cells goal = bit(ways[line].back());
        if (!leadsTo(tip, goal, free & ~passed)) return;
        // Later lines have no cells passed yet, so they are tested against all that is free. One
        // that is cut off already makes the whole branch hopeless.
        for (size_t later = line + 1; later < ways.size(); later++)
            if (!leadsTo(bit(ways[later].front()), bit(ways[later].back()), free)) return;
        // Beside its goal a line has to end, since going on would be a detour.
        if (around(tip) & goal) {
            if (line + 1 == ways.size()) solutions++;
            else walk(line + 1, bit(ways[line + 1].front()), 0, free);
            return;
        }
        for (Cells choices = around(tip) & free & ~passed; choices; choices &= choices - 1) {
            const Cells next = Cells(1) << std::countr_zero(choices);
            // The other neighbours of the tip are closed from here on, while `next` itself leaves
            // `free`.
            walk(line, next, passed | around(tip), free & ~next);
        }
    }

    int columns;
    std::vector<Way> ways;
    Cells open = 0, notFirstColumn = 0;
    int solutions = 0, steps = 0;
};

std::string textOf(const Values& values, const std::vector<Way>& ways) {
    std::vector<Json> rows(values.rows);
    for (Cell cell : values.cells()) rows[cell.y].add(values[cell]);
    Json board;
    board.set("rows", values.rows);
    board.set("cols", values.columns);
    board.set("cells", jsonList(rows));
    board.set("line_coords", waysAsJson(ways));
    return toJson(board);
}

// Where a board has no more levels with so few lines, it takes one more; where none at all, the next size.
std::optional<std::string> makeLevel(const Stage& stage, int obstacle, std::set<std::string>& made,
                                     Random& random) {
    for (int tries = 0; stage.lines + tries / triesPerLineCount <= mostLines; tries++) {
        const size_t lines = stage.lines + tries / triesPerLineCount;
        const Values values = drawBoard(stage, obstacle, random);
        auto isOpen = [&](Cell cell) { return values[cell] == openCell; };
        const std::vector<Cell> cells = values.findAll([](int value) { return value == openCell; });
        if (flood(values, {cells[0]}, isOpen).size() != cells.size()) continue;

        std::vector<Way> ways = cover(cells, lines, random);
        if (ways.size() != lines || std::ranges::min(ways, {}, &Way::size).size() < shortestLine) continue;
        // Turning each way to start at its smaller end and sorting them gives equal boards equal
        // text, so `made` recognises them. The text that is returned has its lines shuffled again.
        for (Way& way : ways)
            if (way.back() < way.front()) std::ranges::reverse(way);
        std::ranges::sort(ways);
        if (Solver(values, ways).hasOneSolution() && made.insert(textOf(values, ways)).second)
            return textOf(values, shuffled(ways, random));
    }
    return {};
}

// A pack grows from its own size to the next one, first in width.
Stage stageAt(const Stage& first, const Stage& last, int index) {
    // With 30 levels, indexes below 7 use the first size, 7 to 19 only the new width, and those
    // from 20 on the whole last stage.
    if (index < levelsInPack / 4) return first;
    if (index < levelsInPack * 2 / 3) return {last.columns, first.rows, first.lines, first.obstacles};
    return last;
}
}  // namespace

std::string levelsFile() {
    std::string file = levelsHeading;
    std::set<std::string> made;
    for (const BundlePlan& bundle : bundlePlans) {
        for (int number = 1; number < std::ssize(bundle.stages); number++) {
            const Stage &first = bundle.stages[number - 1], &last = bundle.stages[number];
            file +=
                packEntry(bundle.name, number, levelsInPack, [&](auto& packId, int index, Random& random) {
                    std::optional<std::string> board =
                        makeLevel(stageAt(first, last, index), bundle.obstacle, made, random);
                    while (!board) board = makeLevel(last, bundle.obstacle, made, random);
                    return formatText("{0}-{1}\n{2}", packId, stampOf(*board), *board);
                });
        }
    }
    return file;
}

}  // namespace block_templates::dot_connect
