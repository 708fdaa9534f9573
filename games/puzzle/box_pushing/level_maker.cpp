/*
 * Solves levels by searching over pushes and makes new ones by searching backwards over pulls. A
 * room is one 64-bit number per kind of thing, so that moves and walks become shifts and masks.
 * makeLevels() draws a floor, lets makeLevel() pull boxes off targets on it, and rates the result
 * with solve(). explore() serves both directions and returns its visits in the order found, each
 * with the index of the one before, from which solve() rebuilds the steps.
 */
#include "games/puzzle/box_pushing/level_maker.h"

#include <bit>

#include "engine/base/format.h"
#include "engine/base/random.h"
#include "games/kit/cell_corners.h"

namespace puzzle::box_pushing {
namespace {
// ---- A room as bits, one for each cell within its walls

using Bits = uint64_t;
constexpr CellBounds inner{8, 8};
constexpr Bits leftColumn = 0x0101010101010101, rightColumn = leftColumn << 7;

// Bits run along x first: the cell (3, 2) is bit 2 * 8 + 3 = 19.
Bits bitOf(Cell cell) { return Bits(1) << (cell.y * inner.columns + cell.x); }
Bits lowest(Bits bits) { return bits & -bits; }
Cell cellOf(Bits bits) {
    return {std::countr_zero(bits) % inner.columns, std::countr_zero(bits) / inner.columns};
}

// Moves all cells one step, and those that would leave the room vanish. The edge column is masked
// out first, since bit 7, the cell (7, 0), would otherwise become bit 8, the cell (0, 1).
Bits shifted(Bits bits, Cell step) {
    if (step.x) return step.x > 0 ? (bits & ~rightColumn) << 1 : (bits & ~leftColumn) >> 1;
    return step.y > 0 ? bits << inner.columns : bits >> inner.columns;
}

// Grows from the given cells over free neighbours until a round adds nothing. The given cells stay
// in the result even where they are not free.
Bits spread(Bits from, Bits free) {
    for (Bits before = 0; before != from;) {
        before = from;
        for (Cell step : fourSides) from |= shifted(from, step) & free;
    }
    return from;
}

Bits anyOf(Bits bits, Random& random) {
    // Clears the lowest set bit as often as was drawn; the lowest one left is the choice.
    for (int skipped = randomInt(0, std::popcount(bits), random); skipped > 0; skipped--) bits &= bits - 1;
    return lowest(bits);
}

// ---- The search goes from push to push: walking costs nothing

struct Position {
    // Boxes are not told apart, and the player counts by the area within reach, not by the cell.
    // Positions that differ only by a walk are therefore one, which keeps the search small.
    Bits boxes = 0, reach = 0;  // where the player can walk
    auto operator<=>(const Position&) const = default;
};

struct Visit {
    Position position;
    // An index and not a pointer, because the list of visits still grows; -1 marks a start.
    int pushes = 0, before = -1;
    Bits box = 0;  // where the box that was moved stood
    Cell direction;
};

// All that can be reached by pushing, or by pulling, the nearest first; it ends with a visit that passes.
template <class IsGoal>
std::vector<Visit> explore(Bits floor, const std::vector<Position>& starts, bool pulling, IsGoal isGoal) {
    std::vector<Visit> visits;
    std::set<Position> seen;
    for (Position start : starts)
        if (seen.insert(start).second) visits.push_back({start});
    // The list is its own queue. Visits are taken in the order they were added, so the number of
    // pushes does not fall along it, and the first one that passes has the fewest.
    for (int i = 0; i < int(visits.size()); i++) {
        // Copies, since push_back below may move the visits elsewhere.
        const auto [boxes, reach] = visits[i].position;
        for (Cell step : fourSides) {
            const Cell back = step * -1;
            const Bits free = floor & ~boxes;
            // With a step to the right and a box at x = 3, a push needs the player at 2 and 4
            // free. A pull needs the player at 4 and 5 free; the box then comes to 4 and the
            // player to 5.
            Bits movable = boxes & (pulling ? shifted(reach & shifted(free, back), back)
                                            : shifted(reach, step) & shifted(free, back));
            for (; movable; movable &= movable - 1) {
                const Bits box = lowest(movable), to = shifted(box, step), moved = boxes ^ box ^ to;
                // After a push the player stands where the box was, after a pull one cell beyond
                // it. The area within reach is measured anew from there, as the moved box may open
                // or close a way.
                const Position next{moved, spread(pulling ? shifted(to, step) : box, floor & ~moved)};
                if (!seen.insert(next).second) continue;
                visits.push_back({next, visits[i].pushes + 1, i, box, step});
                if (isGoal(visits.back())) return visits;
            }
        }
    }
    return visits;
}

// ---- Making

struct Stage {
    int levels, boxes;
    CellBounds room;  // within its walls
    int fewestPushes, mostPushes;
};
// The stages make 178 levels, which with the two lessons gives levelCount; a change here must keep
// that sum. No room may be larger than inner.
constexpr Stage stages[] = {
    {6, 1, {4, 3}, 2, 3},   {12, 1, {5, 4}, 3, 6},  {14, 2, {5, 3}, 3, 5},  {28, 2, {5, 4}, 5, 8},
    {28, 2, {6, 4}, 7, 11}, {28, 3, {6, 4}, 6, 10}, {34, 3, {7, 5}, 9, 14}, {28, 4, {7, 5}, 10, 17},
};
constexpr float wallShare = 0.27f;

// The child learns to push, then to walk round a box.
const Level firstLevels[] = {
    {{"###", "#T#", "# #", "#B#", "#A#", "###"}},
    {{"#####", "#A  #", "# BT#", "#   #", "#####"}},
};

// Floor in one piece, without niches in which nothing can happen.
Bits makeFloor(CellBounds room, Random& random) {
    Bits floor = 0;
    for (Cell cell : room.cells())
        if (!randomChance(wallShare, random)) floor |= bitOf(cell);
    // Cells with fewer than two open neighbours are filled in. That can leave a neighbour with too
    // few, hence the repetition until nothing changes.
    for (Bits before = 0; before != floor;) {
        before = floor;
        for (Cell cell : room.cells()) {
            auto opens = [&](Cell step) { return (shifted(bitOf(cell), step) & floor) != 0; };
            if (std::ranges::count_if(fourSides, opens) < 2) floor &= ~bitOf(cell);
        }
    }
    // At least three fifths of the room must be floor: of 4 by 3 cells, 8. This also turns down an
    // empty floor.
    const bool roomy = std::popcount(floor) * 5 >= room.columns * room.rows * 3;
    // If filling from one cell does not reach all the floor, it is in several pieces and 0 is
    // returned.
    return roomy && spread(lowest(floor), floor) == floor ? floor : 0;
}

// Cuts the room down to its floor and puts one ring of wall around it. A cell has a single sign
// and the target comes first, so no box or player may stand on a target here.
Level written(Bits floor, Bits targets, Bits boxes, Bits player) {
    std::vector<Cell> cells = inner.cells();
    std::erase_if(cells, [&](Cell cell) { return !(floor & bitOf(cell)); });
    const auto [low, high] = cornersOf(cells);
    Level level;
    for (int x = low.x - 1; x <= high.x + 1; x++) {
        std::string& column = level.map.emplace_back();
        for (int y = low.y - 1; y <= high.y + 1; y++) {
            // The ring can lie outside inner, where bitOf() has no bit to give.
            const Bits bit = inner.contains({x, y}) ? bitOf({x, y}) & floor : 0;
            column += !bit ? '#' : bit & targets ? 'T' : bit & boxes ? 'B' : bit & player ? 'A' : ' ';
        }
    }
    return level;
}

// Backwards: the boxes are pulled off their targets, so there is always a way to push them home.
std::optional<Level> makeLevel(const Stage& stage, Bits floor, int pushes, Random& random) {
    // A cell drawn twice adds nothing, so this draws until there are enough different targets.
    Bits targets = 0;
    while (std::popcount(targets) < stage.boxes) targets |= anyOf(floor, random);
    // Boxes on all targets can cut the floor into parts, and the player may finish in any of them.
    // Each part gives one end to search from.
    std::vector<Position> ends;
    for (Bits free = floor & ~targets; free; free &= ~ends.back().reach)
        ends.push_back({targets, spread(lowest(free), floor & ~targets)});

    // The search stops at the first visit with one pull too many; by then all visits with exactly
    // the wanted number are in the list. Their distance from the nearest end is also the fewest
    // pushes that solve them.
    std::vector<Position> starts;
    for (const Visit& visit :
         explore(floor, ends, true, [&](const Visit& one) { return one.pushes > pushes; }))
        if (visit.pushes == pushes && !(visit.position.boxes & targets) && visit.position.reach & ~targets)
            starts.push_back(visit.position);
    if (starts.empty()) return {};
    const Position start = pick(starts, random);
    return written(floor, targets, start.boxes, anyOf(start.reach & ~targets, random));
}

std::vector<Level> makeLevels() {
    // A fixed seed, so that the same code writes the same levels each time.
    Random random(7);
    std::vector<std::pair<float, Level>> made;
    std::set<std::pair<int, Bits>> used;  // no room comes twice with as many boxes
    for (const Stage& stage : stages)
        for (int i = 0; i < stage.levels;) {
            const Bits floor = makeFloor(stage.room, random);
            if (!floor || used.contains({stage.boxes, floor})) continue;
            // The pushes rise evenly through a stage. In the first, 2 + 2 * i / 6 gives 2 for the
            // first three levels and 3 for the last three.
            const int pushes =
                stage.fewestPushes + (stage.mostPushes + 1 - stage.fewestPushes) * i / stage.levels;
            const std::optional<Level> level = makeLevel(stage, floor, pushes, random);
            if (!level) continue;
            used.insert({stage.boxes, floor});
            made.emplace_back(solve(*level).hardness(), *level);
            i++;
        }
    // Sorted across the stages by measured hardness; the lessons stay in front whatever theirs is.
    std::ranges::stable_sort(made, {}, [](const auto& one) { return one.first; });
    std::vector<Level> levels(std::begin(firstLevels), std::end(firstLevels));
    for (const auto& one : made) levels.push_back(one.second);
    return levels;
}
}  // namespace

Solution solve(const Warehouse& house) {
    Cell corner = house.player;
    for (Cell cell : house.ground) corner = {std::min(corner.x, cell.x), std::min(corner.y, cell.y)};
    // With the usual corner at (-5, -4), the cell (-4, -3) becomes (0, 0).
    corner = corner + Cell{1, 1};  // the cells within the walls count from there
    Bits floor = 0, boxes = 0, targets = 0;
    for (Cell cell : house.ground) {
        const Cell inside = cell - corner;
        if (!inner.contains(inside) || house.IsWall(cell)) continue;
        floor |= bitOf(inside);
        if (house.IsBox(cell)) boxes |= bitOf(inside);
        if (house.isTarget(cell)) targets |= bitOf(inside);
    }
    auto isGoal = [&](const Visit& visit) { return (visit.position.boxes & targets) == targets; };
    const std::vector<Visit> visits =
        explore(floor, {{boxes, spread(bitOf(house.player - corner), floor & ~boxes)}}, false, isGoal);
    Solution solution{.pushes = visits.back().pushes, .positions = int(visits.size())};
    // Without steps the caller knows that there is no way. The search has then run dry, and its
    // last visit does not pass.
    if (!isGoal(visits.back())) return solution;

    std::vector<const Visit*> pushes;
    // Goes back from the goal to the start, which is no push itself and is left out.
    for (const Visit* at = &visits.back(); at->before >= 0; at = &visits[at->before]) pushes.push_back(at);
    std::ranges::reverse(pushes);
    Cell player = house.player - corner;
    for (const Visit* push : pushes) {
        const Bits reach = visits[push->before].position.reach;
        // The player walks to the cell behind the box, through the area that was within reach
        // before this push. If already there, the way is a single cell and adds no steps.
        const std::vector<Cell> way = shortestWay(inner, player, cellOf(push->box) - push->direction,
                                                  [&](Cell cell) { return (reach & bitOf(cell)) != 0; });
        for (size_t i = 1; i < way.size(); i++) solution.steps.push_back(way[i] - way[i - 1]);
        solution.steps.push_back(push->direction);
        player = cellOf(push->box);
    }
    return solution;
}

std::string levelsFile() {
    std::string file = "# Written by level_maker.cpp; warehouse.h explains the signs.\n";
    for (const Level& level : makeLevels()) {
        std::string columns;
        for (const std::string& column : level.map)
            columns += (columns.empty() ? "\"" : ", \"") + column + '"';
        file += formatText("- map: [{}]\n", columns);
    }
    return file;
}

}  // namespace puzzle::box_pushing
