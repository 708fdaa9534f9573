/*
 * Makes the levels and writes them as text, by playing them without any graphics. recipeFor() sets
 * the size and difficulty for an index, tryLevel() draws a random level from it, and Match plays
 * it with the rules of the real board. A greedy player shows how much fruit the script needs, and
 * a crowd of weaker ones how many moves are fair; a level that leaves one of them stuck, or that
 * solve() cannot win, is dropped and makeLevel() draws another.
 */
#include "games/sorting/link_blocks/level_maker.h"

#include "engine/base/format.h"
#include "engine/base/names.h"
#include "games/kit/list_text.h"

namespace sorting::link_blocks {
namespace {
using enum FruitTowerGridSize;
using enum FruitTowerBlockColor;
constexpr float cellRadius = 0.45f;  // of the cells' colliders, which a bomb has to reach
constexpr int longestSolved = 9;
constexpr int longScript = 150;  // cut down to what a good player needs
constexpr int trials = 40, mostMoves = 60;
constexpr int firstLargeBoard = 29;  // its 81 small fruit are for practised eyes

struct Recipe {
    FruitTowerGridSize size;
    int colors, objectives, count;
    float spare;  // moves, as a multiple of what a child needs
};

Recipe recipeFor(int index) {
    constexpr Recipe first[] = {{x3_3, 2, 1, 6, 3},  {x4_4, 2, 2, 8, 2.5f}, {x4_4, 2, 2, 14, 2.5f},
                                {x5_5, 3, 2, 12, 2}, {x5_5, 3, 3, 12, 2},   {x5_8, 3, 2, 20, 2},
                                {x6_7, 3, 3, 20, 2}, {x5_5, 3, 2, 20, 2},   {x6_7, 3, 3, 22, 2}};
    // The first nine are set by hand; after them the rules below take over.
    if (index < int(std::size(first))) return first[index];
    const float progress = float(index) / levelCount;
    constexpr FruitTowerGridSize round[] = {x6_7, x9_9, x5_5, x6_7, x5_8, x9_9};
    const FruitTowerGridSize drawn = round[index % std::size(round)];
    // Index 25 draws x9_9 but is below 29, so it gets x6_7.
    const FruitTowerGridSize size = drawn == x9_9 && index < firstLargeBoard ? x6_7 : drawn;
    // More colours than these would leave a board without any line too often.
    const int most = size == x9_9 ? 5 : size == x5_5 ? 3 : 4;
    // The board's limit wins over the level's: index 20 would have 4 colours, but its 5 by 5 board
    // allows 3.
    const int colors = std::min(index < 18 ? 3 : index < 48 ? 4 : 5, most);
    // An objective needs a colour of its own, hence the cap. For index 20: 2 + (3 + 20) % 2 is 3,
    // which its 3 colours just allow.
    const int objectives = std::min(2 + (index / 6 + index) % (index < 30 ? 2 : 3), colors);
    return {size, colors, objectives, 16 + int(progress * 30) + index % 3 * 2, mix(1.7f, 1.05f, progress)};
}

int stillWanted(const Match& match) {
    int sum = 0;
    for (const Objective& objective : match.objectives) sum += objective.Count;
    return sum;
}

// Always the line that brings the most. Stops at the win, or without a line or a move.
std::vector<Chain> playWell(Match& match, int moves) {
    std::vector<Chain> played;
    while (!allDone(match.objectives) && int(played.size()) < moves) {
        const std::vector<Chain> lines = possibleLines(match.fruits, longestSolved);
        if (lines.empty()) break;
        // Tries each line on a copy of the match, with its bomb and the refill, and keeps the one
        // that leaves the least to collect. It looks a single move ahead; of equal lines the first
        // is taken.
        played.push_back(std::ranges::min(lines, {}, [&](const Chain& line) {
            Match tried = match;
            tried.pop(line);
            return stillWanted(tried);
        }));
        match.pop(played.back());
    }
    return played;
}

// Draws short lines, mostly of a wanted fruit. None when the board is left without a line.
std::optional<int> movesOfChild(const FruitTowerLevelProperties& level, Random& random) {
    // Each trial has a seed of its own, which goes into the match's supply.
    Match match(level, randomInt(0, 1 << 30, random));
    int moves = 0;
    // A trial that does not win in time ends with mostMoves, which tryLevel() takes as a failure.
    for (; !allDone(match.objectives) && moves < mostMoves; moves++) {
        const std::vector<Chain> lines = possibleLines(match.fruits, randomInt(shortestLine, 7, random));
        if (lines.empty()) return {};
        std::vector<Chain> wanted = lines;
        std::erase_if(wanted, [&](const Chain& line) {
            // A copy, because countBlock changes the objectives it is given and this is just a
            // question. The line's first fruit answers for the whole line.
            std::vector<Objective> objectives = match.objectives;
            return !countBlock(objectives, *match.fruits[line[0]]);
        });
        // In 15 of 100 moves any line will do, and also when no line is wanted.
        match.pop(pick(wanted.empty() || randomChance(0.15f, random) ? lines : wanted, random));
    }
    return moves;
}

char letterOf(FruitTowerBlockColor color) { return char('A' + int(color)); }

std::optional<FruitTowerLevelProperties> tryLevel(int index, Random& random) {
    const Recipe recipe = recipeFor(index);
    // The whole division comes first, so the prize rises by 2 every 20 levels: index 45 gives 14.
    FruitTowerLevelProperties level{.LevelPrize = 10 + index / 20 * 2, .GridSize = recipe.size};
    // The first levels keep to the fruit that differ most.
    const std::vector orchard = index < 9 ? std::vector{A, B, C, E} : std::vector{A, B, C, D, E, F, G, H};
    level.LevelColors = pickDistinct(orchard, recipe.colors, random);
    // The first colours become the objectives; the recipes have no more objectives than colours,
    // so the index stays in range.
    for (int i = 0; i < recipe.objectives; i++)
        level.LevelObjectives.push_back({level.LevelColors[i], recipe.count});
    const CellBounds board = GetGridSize(recipe.size);
    level.BlockData.resize(board.columns);
    for (BlockDataColumn& column : level.BlockData)
        for (int i = 0; i < longScript; i++) column += letterOf(pick(level.LevelColors, random));
    // The very first board shows the idea: a row of the wanted fruit between two others.
    if (index == 0)
        for (BlockDataColumn& column : level.BlockData) {
            // With A wanted and C beside it, every column begins with CAC.
            const char wanted = letterOf(level.LevelColors[0]), other = letterOf(level.LevelColors[1]);
            column.replace(0, 3, {other, wanted, other});
        }

    Match match(level);
    const int best = int(playWell(match, mostMoves).size());
    // Keeps what the good player took, the first filling included, and one board's height more: 40
    // taken on 7 rows leave 47 letters.
    for (int x = 0; x < board.columns; x++)
        level.BlockData[x].resize(std::min<size_t>(match.supply.takenFrom(x) + board.rows, longScript));

    std::vector<int> needed;
    for (int i = 0; i < trials; i++) {
        const std::optional<int> moves = movesOfChild(level, random);
        // One trial stuck without a line is enough to drop the level.
        if (!moves) return {};
        needed.push_back(*moves);
    }
    std::ranges::sort(needed);
    // The middle of the 40 sorted trials, times the spare, but at least 4 more than the good
    // player needed. With a middle of 9, a spare of 2.5 and a best of 5 that is max(23, 9), so 23
    // moves.
    level.Moves = std::max(int(std::ceil(float(needed[trials / 2]) * recipe.spare)), best + 4);
    // Tested after the script was cut and the moves were set, as both can make the level
    // impossible to win.
    if (needed.back() >= mostMoves || solve(level).empty()) return {};
    return level;
}

}  // namespace

Match::Match(const FruitTowerLevelProperties& level, uint64_t seed)
    : fruits(GetGridSize(level.GridSize).columns, GetGridSize(level.GridSize).rows),
      objectives(level.LevelObjectives),
      supply(level),
      random(seed) {
    // The board starts empty, so the first fall fills it from the supply.
    fall();
}

void Match::pop(const Chain& line) {
    // Follows the last fruit down as those beneath it in its column go. A line through y 5, 4 and
    // 3 of one column ends at 3, and two gaps below it bring it to 5. The comparison uses the old
    // place: against the moving one, 4 would no longer count after 5.
    Cell last = line.back();
    for (Cell cell : line) {
        if (cell == line.back()) break;
        countBlock(objectives, *std::exchange(fruits[cell], std::nullopt));
        if (cell.x == last.x && cell.y > line.back().y) last.y++;
    }
    const Bomb bomb = bombFor(int(line.size()), line.size() >= superComboLine);
    // As on the real board, a big bomb waits until the fruit have fallen, and a small one goes off
    // where the line ended.
    if (bomb.big()) fall();
    else last = line.back();

    // What both bars of the cross reach counts twice.
    std::vector<Cell> hit;
    for (Vec2 bar : {Vec2(bomb.range, bomb.thickness), Vec2(bomb.thickness, bomb.range)})
        for (Cell cell : fruits.cells()) {
            // How far the cell's middle lies outside the bar on each axis; negative means inside
            // and becomes 0. A bar 3 long reaches 1.5 to each side, so a cell 1 away is hit, and
            // one 2 away misses by 0.5, more than cellRadius.
            const Vec2 beside = glm::abs(Vec2(cell.x - last.x, cell.y - last.y)) - bar / 2.0f;
            if (fruits[cell] && glm::length(glm::max(beside, 0.0f)) < cellRadius) hit.push_back(cell);
        }
    // Counted in a loop of its own before anything is removed, because a cell listed twice would
    // be empty the second time.
    for (Cell cell : hit) countBlock(objectives, *fruits[cell]);
    for (Cell cell : hit) fruits[cell].reset();
    fall();
}

void Match::fall() {
    for (int x = 0; x < fruits.columns; x++) {
        // Row numbers grow downwards. Fruit sink from the bottom up, keeping their order: with 4
        // rows and fruit at 0 and 2, the one at 2 goes to 3 and the one at 0 to 2. Rows 1 and 0
        // are then filled in that order, so the supply's next fruit lands lowest.
        int lowestGap = fruits.rows - 1;
        for (int y = lowestGap; y >= 0; y--)
            if (fruits[{x, y}]) std::swap(fruits[{x, y}], fruits[{x, lowestGap--}]);
        for (int y = lowestGap; y >= 0; y--) fruits[{x, y}] = supply.next(x, random);
    }
}

std::vector<Chain> solve(const FruitTowerLevelProperties& level) {
    Match match(level);
    // The same greedy player, now held to the level's own moves. An empty result means that it did
    // not win.
    const std::vector<Chain> lines = playWell(match, level.Moves);
    for (int x = 0; x < match.fruits.columns; x++)
        if (match.supply.takenFrom(x) > level.BlockData[x].size()) return {};
    return allDone(match.objectives) ? lines : std::vector<Chain>();
}

FruitTowerLevelProperties makeLevel(int index) {
    // The seed depends on the index alone, so a level comes out the same whichever others are
    // made. It stands outside the loop, so that each new attempt draws different fruit.
    Random random(7000 + index);
    while (true)
        if (auto level = tryLevel(index, random)) return *level;
}

std::string levelsFile() {
    std::string text = "# Written by level_maker.cpp.\n";
    for (int index = 0; index < levelCount; index++) {
        const FruitTowerLevelProperties level = makeLevel(index);
        auto objective = [](const Objective& one) {
            // Doubled braces give single ones in the text, as in {Color: A, Count: 6}.
            return formatText("{{Color: {0}, Count: {1}}}", letterOf(one.Color), one.Count);
        };
        text +=
            formatText("- GridSize: {0}\n  Moves: {1}\n  LevelPrize: {2}\n",
                       enumNames<FruitTowerGridSize>[size_t(level.GridSize)], level.Moves, level.LevelPrize);
        text +=
            formatText("  LevelObjectives: {0}\n  LevelColors: {1}\n  BlockData: {2}\n",
                       listText(level.LevelObjectives, objective),
                       listText(level.LevelColors, [](auto color) { return std::string{letterOf(color)}; }),
                       listText(level.BlockData, std::identity()));
    }
    return text;
}

}  // namespace sorting::link_blocks
