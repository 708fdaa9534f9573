/*
 * Makes the text of the levels by random trial and full search. levelsFile runs through the plans
 * and asks makeLevel for one text at a time. makeLevel keeps changing a Layout, and
 * searchBackwards tells how many moves its farthest state lies from a solved one. Once that is far
 * enough, textOf follows one state's chain of earlier states to a solved board and writes it down
 * as the solution. A Layout stays fixed during a search; only the packed State varies, and block 0
 * is the target throughout.
 */
#include "games/block_templates/block_escape/level_maker.h"

#include <set>
#include <unordered_map>

#include "engine/base/random.h"
#include "games/block_templates/block_escape/level_data.h"
#include "games/block_templates/block_kit/level_text.h"

namespace block_templates::block_escape {
namespace {
constexpr int levelsInPack = 30, targetSize = 2;
constexpr size_t mostStates = 5000;  // looser boards are long to search and dull to play
constexpr int changesPerBoard = 250, triesPerBlock = 60;

// Large boards get more long blocks, which keeps them tight.
float longBlockChance(int gridSize) { return gridSize < 7 ? 0.3f : 0.65f; }

struct PackPlan {
    Vec2 moves, blocks;  // of its first and its last level
};
struct BundlePlan {
    const char* name;
    int gridSize;
    PackPlan packs[5];
};
const BundlePlan bundlePlans[] = {
    {"yard",
     5,
     {{{2, 4}, {2, 6}}, {{4, 6}, {5, 6}}, {{6, 8}, {6, 7}}, {{8, 10}, {7, 8}}, {{10, 14}, {8, 8}}}},
    {"street",
     6,
     {{{2, 5}, {4, 7}}, {{5, 8}, {7, 9}}, {{8, 12}, {9, 11}}, {{12, 16}, {10, 12}}, {{16, 24}, {12, 13}}}},
    {"city",
     7,
     {{{3, 5}, {6, 12}},
      {{5, 8}, {13, 14}},
      {{8, 11}, {14, 14}},
      {{11, 15}, {14, 15}},
      {{15, 20}, {15, 15}}}},
};

using State = uint64_t;  // four bits for each block: where it starts along its lane
using Cells = uint64_t;  // a bit for each cell

// Block 0 sits in the lowest four bits: in state 0x32 block 0 is at place 2 and block 1 at place
// 3. A State has room for 16 blocks, and the plans ask for 15 at most.
int placeIn(State state, int index) { return int(state >> (4 * index) & 15); }
State withPlace(State state, int index, int place) {
    return (state & ~(State(15) << (4 * index))) | State(place) << (4 * index);
}

struct Layout {
    int gridSize = 0;
    std::vector<Block> blocks;

    int count() const { return int(blocks.size()); }
    // Cells are numbered row by row, so column 2 of row 1 on a grid of 6 is bit 8. The largest
    // grid here, 7 by 7, needs 49 of the 64 bits.
    Cells bit(Cell cell) const { return Cells(1) << (cell.y * gridSize + cell.x); }
    Cells cellsOf(const Block& block, int place) const {
        Cells cells = 0;
        for (int part = 0; part < block.size; part++) cells |= bit(block.slidTo(place + part));
        return cells;
    }
    State state() const {
        State state = 0;
        for (int index = 0; index < count(); index++)
            state = withPlace(state, index, blocks[index].along(blocks[index].pos));
        return state;
    }
    Cells taken(State state) const {
        Cells cells = 0;
        for (int index = 0; index < count(); index++) cells |= cellsOf(blocks[index], placeIn(state, index));
        return cells;
    }
    bool isSolved(State state) const { return placeIn(state, 0) == gridSize - targetSize; }

    // Visits what one move can reach: one block slid any free distance either way. The block's own
    // cells are in the mask too, but only the cell just ahead of it is tested, so it never blocks
    // itself. Each slide can be undone by another, which is what lets the search run from the
    // solved end.
    template <class Visit>
    void eachMove(State state, Visit visit) const {
        const Cells cells = taken(state);
        for (int index = 0; index < count(); index++) {
            const Block& block = blocks[index];
            auto isFree = [&](int place) {
                return place >= 0 && place < gridSize && !(cells & bit(block.slidTo(place)));
            };
            for (int place = placeIn(state, index) - 1; isFree(place); place--)
                visit(withPlace(state, index, place));
            // The far end of the block leads here. With size 3 at place 1 on a grid of 6, cells 4
            // and 5 are tested, then 6 is off the grid, so places 2 and 3 are visited.
            for (int place = placeIn(state, index) + 1; isFree(place + block.size - 1); place++)
                visit(withPlace(state, index, place));
        }
    }
};

// Breadth first, so the states stand in the order of their distance from the nearest start.
struct Search {
    // before is the state one move nearer a start; a start names itself and has distance 0.
    struct Found {
        State state, before;
        int distance;
    };
    std::vector<Found> found;
    std::unordered_map<State, size_t> numberOf;

    Search(const Layout& layout, const std::vector<State>& starts) {
        auto add = [&](Found one) {
            // The first arrival wins, and breadth first makes it a shortest one.
            if (numberOf.try_emplace(one.state, found.size()).second) found.push_back(one);
        };
        for (State start : starts) add({start, start, 0});
        for (size_t next = 0; next < found.size() && isWhole(); next++) {
            // A copy, because add may grow the vector and move its elements.
            const Found from = found[next];
            layout.eachMove(from.state, [&](State state) { add({state, from.state, from.distance + 1}); });
        }
    }
    bool isWhole() const { return found.size() <= mostStates; }
    int depth() const { return found.empty() ? 0 : found.back().distance; }
};

// From all solved states that the layout can be brought into; nothing when there are too many states to tell.
Search searchBackwards(const Layout& layout) {
    const Search all(layout, {layout.state()});
    std::vector<State> solved;
    // When the first search is cut short, no state counts as solved, so the second search is empty
    // and its depth is 0.
    for (const Search::Found& one : all.found)
        if (all.isWhole() && layout.isSolved(one.state)) solved.push_back(one.state);
    return {layout, solved};
}

void addBlock(Layout& layout, Random& random) {
    const Cells taken = layout.taken(layout.state());
    // When no try fits, the layout stays as it is, so a board can have fewer blocks than planned.
    for (int tries = 0; tries < triesPerBlock; tries++) {
        Block block{.size = randomChance(longBlockChance(layout.gridSize), random) ? 3 : 2,
                    .isVertical = randomChance(0.55f, random)};
        const int lane = randomInt(0, layout.gridSize, random);
        const int place = randomInt(0, layout.gridSize - block.size + 1, random);
        block.pos = block.isVertical ? Cell{lane, place} : Cell{place, lane};
        // A horizontal block could never leave the target's row, and to the right of the target it
        // would bar the exit for good.
        const bool inExitLane = !block.isVertical && lane == layout.blocks[0].pos.y;
        if (!inExitLane && !(taken & layout.cellsOf(block, place))) return layout.blocks.push_back(block);
    }
}

Layout changed(Layout layout, int blocks, Random& random) {
    // Takes out one or two blocks but never index 0, the target. On a new board there is nothing
    // to take out, and the line below fills it.
    for (int left = randomInt(1, 3, random); left > 0 && layout.count() > 1; left--)
        layout.blocks.erase(layout.blocks.begin() + randomInt(1, layout.count(), random));
    for (int left = blocks - layout.count(); left > 0; left--) addBlock(layout, random);
    return layout;
}

std::string textOf(const Layout& layout, const Search& search, Search::Found at) {
    std::string text = formatText("{0};{1}", layout.gridSize, layout.count());
    for (int index = 0; const Block& block : layout.blocks) {
        const Cell start = block.slidTo(placeIn(at.state, index++));
        text +=
            formatText(";{0};{1};{2};{3}", start.x, start.y, block.size, block.isVertical ? "True" : "False");
    }
    text += formatText(";{0}", at.distance);
    for (; at.distance > 0; at = search.found[search.numberOf.at(at.before)]) {
        // Neighbouring states differ in the four bits of one block. If block 2 goes from place 1
        // to 3, the lowest differing bit is 9, and 9 / 4 is 2.
        const int index = std::countr_zero(at.state ^ at.before) / 4;
        const Cell goal = layout.blocks[index].slidTo(placeIn(at.before, index));
        text += formatText(";{0};{1};{2}", index, goal.x, goal.y);
    }
    return stampOf(text) + ";" + text;
}

std::string makeLevel(int gridSize, int moves, int blocks, Random& random) {
    for (;;) {
        const int exitRow = gridSize / 2 + randomInt(-1, 2, random);
        Layout layout{gridSize, {{{gridSize - targetSize, exitRow}, targetSize, false}}};
        for (int depth = 0, change = 0; change < changesPerBoard; change++) {
            const Layout next = changed(layout, blocks, random);
            const Search search = searchBackwards(next);
            // A change that brings the board nearer to solved is dropped. An equal one is kept, so
            // the layout can drift on to better ones.
            if (search.depth() < depth) continue;
            layout = next;
            depth = search.depth();
            if (depth < moves) continue;

            // The further left the target starts, the longer its drive to the exit.
            std::vector<Search::Found> starts = shuffled(search.found, random);
            // Some state is left, since a search that reaches depth has states at each smaller
            // distance as well. The shuffle above decides between equally good starts.
            std::erase_if(starts, [&](const Search::Found& one) { return one.distance != moves; });
            return textOf(layout, search, *std::ranges::min_element(starts, {}, [](auto& one) {
                              return placeIn(one.state, 0);
                          }));
        }
    }
}
}  // namespace

std::string levelsFile() {
    std::string file = levelsHeading;
    std::set<std::string> made;
    for (const BundlePlan& bundle : bundlePlans) {
        for (int number = 1; const PackPlan& pack : bundle.packs) {
            file += packEntry(bundle.name, number++, levelsInPack, [&](auto&, int index, Random& random) {
                auto now = [&](Vec2 span) {
                    // The 0.99 gives the last whole value its full share: for {2, 4}, indexes 0 to
                    // 9 give 2, 10 to 19 give 3 and 20 to 29 give 4.
                    return int(mix(span.x, span.y + 0.99f, float(index) / (levelsInPack - 1)));
                };
                std::string level;
                do level = makeLevel(bundle.gridSize, now(pack.moves), now(pack.blocks), random);
                while (!made.insert(level).second);
                return level;
            });
        }
    }
    return file;
}

}  // namespace block_templates::block_escape
