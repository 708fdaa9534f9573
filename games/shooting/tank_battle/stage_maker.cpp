/*
 * Draws a stage on a board of cells and turns it into block records and settings for the rivals'
 * bases. The bases' walls and the kept cells are marked first, then comes a picture or random
 * patterns with their mirror images, and then searches prove that the ways are open. A draw that
 * fails at a step returns nothing, and the caller has to draw again. All chance comes from the
 * Random passed in, so the same state of it gives the same stage.
 */
#include "games/shooting/tank_battle/stage_maker.h"

#include <array>

#include "engine/base/format.h"
#include "games/kit/level_recipes.h"

namespace shooting::tank_battle {

namespace {
// Each new thing comes alone; then they mix.
constexpr Recipe recipes[] = {
    {.from = 1, .until = 3, .boxes = 2},
    {.from = 2, .until = 6, .boxes = 4},
    {.from = 4, .until = 9, .boxes = 2, .puddles = 2},
    {.from = 6, .until = 12, .boxes = 3, .leaves = 3},
    {.from = 8, .until = 16, .boxes = 3, .tubs = 2},
    {.from = 10, .until = 20, .boxes = 3, .trees = 3},
    {.from = 13, .until = 30, .boxes = 5, .puddles = 1, .leaves = 1},
    {.from = 15, .until = 30, .boxes = 3, .tyres = 2},
    {.from = 18, .boxes = 3, .tubs = 2, .trees = 2},
    {.from = 21, .boxes = 3, .twoBases = true},
    {.from = 24, .boxes = 7},
    {.from = 27, .boxes = 2, .puddles = 2, .leaves = 2, .tyres = 1},
    {.from = 30, .boxes = 3, .tubs = 2, .twoBases = true},
    {.from = 34, .leaves = 4, .tubs = 3, .trees = 2},
    {.from = 38, .boxes = 4, .puddles = 2, .trees = 1, .twoBases = true},
    {.from = 42, .boxes = 3, .puddles = 1, .tubs = 1, .trees = 1, .tyres = 1},
};

const std::vector<Cell> patterns[] = {
    {{0, 0}},
    {{0, 0}, {1, 0}},
    {{0, 0}, {0, 1}},
    {{0, 0}, {0, 1}, {0, 2}},
    {{0, 0}, {1, 0}, {2, 0}},
    {{0, 0}, {1, 0}, {0, 1}},
    {{0, 0}, {1, 1}},
    {{0, 0}, {1, 0}, {0, 1}, {1, 1}},
};

// The first stage and every tenth show something. # box, o puddle, * leaves, X tub, T tree, @ tyre.
using Rows = std::array<const char*, 5>;
// The index is the stage divided by ten, so stage 1 takes the first and stage 80 the ninth. A
// picture stage from 90 on would need another entry here.
constexpr Rows pictures[] = {
    {".........", "..#...#..", ".........", "..#...#..", "...###..."},  // a face
    {"..**.**..", ".*******.", "..*****..", "...***...", "....*...."},  // a heart
    {".#.....#.", ".##...##.", ".#######.", ".#o###o#.", "..#####.."},  // a cat
    {"..###..#.", ".#o####..", ".######..", "..###..#.", "........."},  // a fish
    {"....#....", "...###...", "..#####..", "..#.X.#..", "..#...#.."},  // a house
    {".##...##.", ".#*#@#*#.", "..##@##..", ".#*#@#*#.", ".##...##."},  // a butterfly
    {"..T.T.T..", "...***...", ".T.*@*.T.", "...***...", "..T.T.T.."},  // a sun
    {".#..#..#.", ".##.#.##.", ".#######.", ".#o#o#o#.", ".#######."},  // a crown
    {"..#...#..", ".#######.", "##o###o##", "#.#####.#", "..#...#.."},  // a visitor from space
};
// Row 0 lies at y 6 and row 4 at y 2. On a field nine cells high that leaves the two rows at
// either edge to walls and kept cells.
constexpr int picturesEvery = 10, pictureTop = 6;  // stages, its highest row

constexpr Cell homeStar{4, 0}, parking{2, 0};
constexpr int top = fieldSide - 1;
constexpr int leastDifferent = 14;  // cells, from the stage before

// Callers skip the dot before they ask. Any sign without a case of its own becomes a brick, as #
// does.
BTB_TypeBlock blockOf(char sign) {
    switch (sign) {
        case 'o':
            return BTB_TypeBlock::Water;
        case '*':
            return BTB_TypeBlock::Box;
        case 'X':
            return BTB_TypeBlock::BrickStable;
        case 'T':
            return BTB_TypeBlock::Tree;
        case '@':
            return BTB_TypeBlock::Bound;
        default:
            return BTB_TypeBlock::Brick;
    }
}

struct Rivals {
    std::vector<Cell> stars, spawns;
};
// Walls reach one column to either side of a star, so the spawns stand in columns that no wall
// takes: 0 and 8, or 0, 4 and 8.
const Rivals oneBase{{{4, top}}, {{0, top}, {8, top}}},
    twoBases{{{2, top}, {6, top}}, {{0, top}, {4, top}, {8, top}}};

// In place of a block.
constexpr int none = -1, kept = -2, wall = -3, ownWall = -4;

// A star with its walls, which lie towards the middle of the field.
void takePlace(CellBoard<int>& field, Cell star) {
    // This marks six cells, the star's own among them. Only the home star gets ownWall, which no
    // search may pass.
    for (int x : {-1, 0, 1})
        for (int y : {0, star.y == 0 ? 1 : -1}) field[star + Cell{x, y}] = star == homeStar ? ownWall : wall;
}

// Stages with a 0 or a 5 at their end are a rest after the ones before.
BaseSettings settingsFor(int number, bool two, int milder) {
    // Stage 20 counts as 12, and a milder of 3 makes that 9. The lower bound keeps early stages
    // from dropping to nothing: stage 5 would be -3 and counts as 2.
    const int hard = std::max(number - (number % 5 == 0 ? 8 : 0) - milder, std::min(number, 2));
    BaseSettings base;
    // Each base gets these numbers for itself, so two bases have lower ones: at a hard of 40 a
    // single base has a MaxEnemy of 5, and two have 2 each.
    base.NumberEnemyEachTurn = two ? (hard < 70 ? 1 : 2) : hard < 8 ? 1 : hard < 55 ? 2 : 3;
    base.MaxEnemy = two         ? (hard < 50 ? 2 : 3)
                    : hard < 6  ? 2
                    : hard < 16 ? 3
                    : hard < 36 ? 4
                    : hard < 60 ? 5
                                : 6;
    base.percentageToShieldEnemy = hard < 17 ? 0 : hard < 40 ? 10 : 20;
    // The kinds overlap as they change: snails are gone from 12 on, racers come at 11 and bruisers
    // at 22.
    const float snails = hard < 4 ? 1 : hard < 12 ? 0.5f : 0, racers = hard < 11 ? 0 : hard < 30 ? 0.5f : 1;
    const float bruisers = hard < 22 ? 0 : hard < 50 ? 0.3f : 0.5f;
    base.weights = {snails, 1, racers, bruisers, 0.35f};
    if (number == 1) base.weights = {1, 0, 0, 0, 0};  // its car comes by itself
    if (number == 11) base.weights = {0, 0.3f, 1, 0, 0.35f};
    if (number == 22) base.weights = {0, 1, 0, 1, 0.35f};
    return base;
}
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    // Static, because a reference to it is returned and must outlive the call.
    static constexpr Recipe plain{.from = 1};  // for a picture
    if (number == 1 || number % picturesEvery == 0) return plain;
    return recipeFor(number, recipes, last, chance);
}

std::string DrawnStage::layout() const {
    // One JSON object a line, which is the form that readLayout takes. The stage's own settings
    // are not in it.
    std::string text;
    for (const BlockRecord& block : blocks) text += toJson(block) + "\n";
    return text;
}

std::optional<DrawnStage> drawStage(int number, const Recipe& recipe, const DrawnStage* before,
                                    Random& chance, int milder) {
    const Rivals& rivals = recipe.twoBases ? twoBases : oneBase;
    CellBoard<int> field(fieldSide, fieldSide, none);
    takePlace(field, homeStar);
    for (Cell star : rivals.stars) takePlace(field, star);
    // The spawn and the cell below it stay free of blocks, so that a tank has room to drive out.
    for (Cell spawn : rivals.spawns)
        for (Cell cell : {spawn, spawn + Cell{0, -1}}) field[cell] = kept;
    // The searches below start from parking, so it keeps a free cell above it and one to its left.
    for (Cell cell : {parking, parking + Cell{0, 1}, parking + Cell{-1, 0}}) field[cell] = kept;

    const bool isPicture = number == 1 || number % picturesEvery == 0;
    if (isPicture)
        for (int row = 0; const char* signs : pictures[number / picturesEvery]) {
            for (int column = 0; column < fieldSide; column++)
                if (signs[column] != '.') field[{column, pictureTop - row}] = int(blockOf(signs[column]));
            row++;
        }

    // Puts one random pattern and its mirror image on the field, or returns false and changes
    // nothing. On a field nine cells wide column 1 is mirrored to 7 and column 4 to itself, where
    // both halves write the same type.
    auto put = [&](BTB_TypeBlock type) {
        const std::vector<Cell> pattern = pick(patterns, chance);
        const Cell corner{randomInt(0, 5, chance), randomInt(0, fieldSide, chance)};
        // Both halves are checked in full before the first cell is written, so a refused pattern
        // leaves no part behind.
        for (Cell cell : pattern)
            for (Cell at : {corner + cell, Cell{top - corner.x - cell.x, corner.y + cell.y}})
                if (!field.contains(at) || field[at] != none) return false;
        for (Cell cell : pattern)
            for (Cell at : {corner + cell, Cell{top - corner.x - cell.x, corner.y + cell.y}})
                field[at] = int(type);
        return true;
    };
    const std::pair<int, BTB_TypeBlock> wanted[] = {
        {recipe.tubs, BTB_TypeBlock::BrickStable},  {recipe.tyres, BTB_TypeBlock::Bound},
        {recipe.puddles, BTB_TypeBlock::Water},     {recipe.boxes, BTB_TypeBlock::Brick},
        {recipe.trees, BTB_TypeBlock::Tree},        {recipe.leaves, BTB_TypeBlock::Box},
        {isPicture ? 0 : 1, BTB_TypeBlock::Ground},
    };
    // Kinds are laid in the order of the list, each on cells that the ones before left empty. When
    // one can't be placed, the whole draw is given up.
    for (auto [count, type] : wanted)
        if (!putAll(count, [&, type = type] { return put(type); })) return {};

    // Tells whether a way may lead through a cell. Negative values are no blocks and must not
    // reach groundOf; of these, empty and kept cells are open and walls are closed.
    auto enters = [&](Cell cell) {
        return field[cell] >= 0 ? groundOf(BTB_TypeBlock(field[cell])) <= Ground::breakable
                                : field[cell] == none || field[cell] == kept;
    };
    for (Cell spawn : rivals.spawns)
        if (shortestWay(field, parking, spawn, enters).empty()) return {};
    // The star's own cell is marked as wall too, so without this exception no way could ever end
    // there. The home star's walls stay closed.
    for (Cell star : rivals.stars)
        if (shortestWay(field, parking, star, [&](Cell cell) {
                return field[cell] == wall || enters(cell);
            }).empty())
            return {};

    DrawnStage drawn;
    for (Cell cell : field.cells())
        if (field[cell] >= 0)
            drawn.blocks.push_back({field[cell], fieldCells.place(cell).x, fieldCells.place(cell).y});
    // With the plain recipe a picture has nothing random in its blocks, so one refused for its
    // likeness would be refused at every further draw.
    if (before && !isPicture) {
        auto isIn = [&](const BlockRecord& block) {
            return std::ranges::any_of(before->blocks, [&](const BlockRecord& other) {
                return other.typeBlock == block.typeBlock && other.postionX == block.postionX &&
                       other.postionY == block.postionY;
            });
        };
        // A cell holds one block at most, so no block is counted twice. The places can be compared
        // exactly, since equal cells give equal places.
        const auto common = size_t(std::ranges::count_if(drawn.blocks, isIn));
        // This counts the blocks that just one of both stages has. With 20 and 24 blocks, 17 in
        // common leave 10 and the draw is refused, while 15 in common leave 14 and it passes.
        if (drawn.blocks.size() + before->blocks.size() - 2 * common < leastDifferent) return {};
    }

    drawn.stage.tutorial = number == 1;
    drawn.stage.ground = (number - 1) % 3;
    for (Cell star : rivals.stars) {
        BaseSettings base = settingsFor(number, recipe.twoBases, milder);
        base.at = fieldCells.place(star);
        // Of two bases, the one in column 2 gets the spawns in 0 and 4, and the one in column 6
        // those in 4 and 8. A single base is four columns from its spawns and takes them without
        // this limit.
        for (Cell spawn : rivals.spawns)
            if (!recipe.twoBases || std::abs(spawn.x - star.x) <= 2)
                base.spawnPoints.push_back(fieldCells.place(spawn));
        drawn.stage.bases.push_back(base);
    }
    return drawn;
}

}  // namespace shooting::tank_battle
