#include "games/sorting/arrow_rush/level_maker.h"

#include "engine/base/format.h"
#include "games/kit/list_text.h"

namespace sorting::arrow_rush {
namespace {
using Level = ArrowRushLevelDesignData;

constexpr int levelCount = 150;
constexpr int firstReplay = 30, replayEvery = 10;  // a breather: an easier level comes once more
constexpr int trials = 200;
constexpr float winningShare = 0.95f;  // of the games of the child that a level is made for
constexpr int giveUpAfter = 500;
constexpr float spareWorth = 0.3f;  // an arrow that nobody needs still makes room for one that is wanted

struct Stage {
    int from, rows, columns, colors, targets, amount;
};
// Few enough arrows that a level fits into a course, since none is kept half done.
constexpr Stage stages[] = {{1, 3, 4, 2, 1, 6},   {2, 3, 4, 2, 2, 5},   {3, 3, 5, 3, 2, 6},
                            {5, 4, 5, 3, 3, 7},   {8, 4, 6, 4, 3, 7},   {12, 4, 7, 4, 4, 8},
                            {18, 5, 7, 4, 4, 10}, {26, 5, 8, 5, 4, 10}, {38, 5, 8, 5, 5, 10},
                            {52, 6, 9, 5, 5, 11}, {70, 6, 9, 6, 5, 9},  {90, 6, 9, 6, 6, 8},
                            {110, 6, 9, 7, 6, 8}, {130, 6, 9, 7, 7, 7}};
constexpr int plainColorsUntil = 11;  // red, blue, yellow and green are the easiest to tell apart

Level draft(int number, Random& source) {
    Stage stage = stages[0];
    for (const Stage& one : stages)
        if (number >= one.from) stage = one;
    Level level{.maxRow = stage.rows, .maxCol = stage.columns, .totalColor = stage.colors};
    const int spread = stage.amount / 4;
    for (int i = 0; i < stage.targets; i++)
        level.Targets.push_back({.colorIndex = number <= plainColorsUntil ? (number + 2 + i) % 4 : noColor,
                                 .targetAmount = stage.amount + randomInt(-spread, spread + 1, source),
                                 .spawnRate = stage.targets < stage.colors ? 1.3f : 1});
    if (number <= plainColorsUntil) return level;

    // For a change: two targets of one colour, a big one with plenty of arrows, a rare colour, or all eight.
    auto &first = level.Targets.front(), &last = level.Targets.back();
    if (number % 5 == 1) first.colorIndex = last.colorIndex = randomInt(0, kMaxColorNumber, source);
    else if (number % 5 == 2) first.targetAmount *= 2, first.spawnRate = 2.2f;
    else if (number % 5 == 3) last.targetAmount /= 2, last.spawnRate = 0.6f;
    else if (number % 5 == 4 && number > stages[std::size(stages) - 1].from)
        level.totalColor = kMaxColorNumber;
    return level;
}

// The first levels forgive tapping at random; the last ones ask for a look at nearly every move.
int movesFor(const Level& level, int number, Random& source) {
    const float care = 0.95f * std::sqrt(partOf(2, levelCount, float(number)));
    std::vector<int> moves;
    for (int i = 0; i < trials; i++) moves.push_back(movesToWin(level, care, source));
    std::ranges::sort(moves);
    return moves[size_t(winningShare * trials)] + (number <= plainColorsUntil ? 3 : 0);
}

std::string line(const Level& level) {
    const std::string targets = listText(level.Targets, [](const auto& target) {
        std::string text = "{targetAmount: " + toText(target.targetAmount);
        if (target.colorIndex != noColor) text += ", colorIndex: " + toText(target.colorIndex);
        if (target.spawnRate != 1) text += ", spawnRate: " + toText(target.spawnRate);
        return text + "}";
    });
    return "{" +
           formatText("movesLimit: {0}, maxRow: {1}, maxCol: {2}, totalColor: {3}, Targets: {4}",
                      level.movesLimit, level.maxRow, level.maxCol, level.totalColor, targets) +
           "}";
}
}  // namespace

Cell bestTap(const CellBoard<int>& colors, const Wanted& wanted) {
    CellBoard<bool> seen(colors.columns, colors.rows);
    Cell best;
    float most = 0;
    for (Cell cell : colors.cells()) {
        if (seen[cell] || colors[cell] == noColor) continue;
        const std::vector<Cell> group = GetNeighborList(colors, cell);
        for (Cell member : group) seen[member] = true;
        const int size = int(group.size()), needed = wanted[colors[cell]], useful = std::min(size, needed);
        const float worth = useful + spareWorth * (size - useful) + (needed > 0 && size >= needed);
        if (worth > most) most = worth, best = cell;
    }
    return best;
}

int movesToWin(Level level, float care, Random& source) {
    SpawnList spawn(level, source);
    CellBoard<int> colors(level.maxCol, level.maxRow);
    const std::vector<Cell> cells = colors.cells();
    for (Cell cell : cells) colors[cell] = spawn.GetRandomColor(source);

    int moves = 0;
    for (auto& open = level.Targets; !open.empty() && moves < giveUpAfter; moves++) {
        const std::span visible(open.data(), std::min<size_t>(open.size(), kMaxTargetOnScreen));
        Wanted wanted{};
        for (auto& target : visible) wanted[target.colorIndex] += target.targetAmount;
        const Cell tapped = randomChance(care, source) ? bestTap(colors, wanted) : pick(cells, source);
        const int color = colors[tapped];
        const std::vector<Cell> group = GetNeighborList(colors, tapped);
        for (Cell cell : group) colors[cell] = spawn.GetRandomColor(source);

        int arrows = int(group.size());
        for (auto& target : visible) {
            if (target.colorIndex != color || arrows <= 0) continue;
            const int hits = std::min(arrows, target.targetAmount);
            target.targetAmount -= hits;
            arrows -= hits + 1;  // the next one is already aimed when the last one lands
            if (target.targetAmount == 0) spawn.OnTargetFinished(color);
        }
        std::erase_if(open, [](auto& target) { return target.targetAmount == 0; });
    }
    return moves;
}

std::string levelsFile() {
    std::string text = "# Written by level_maker.cpp. An empty entry replays an earlier level.\n";
    for (int number = 1; number <= levelCount; number++) {
        if (number >= firstReplay && number % replayEvery == 0) {
            text += "- {}\n";
            continue;
        }
        Random source(number);
        Level level = draft(number, source);
        level.movesLimit = movesFor(level, number, source);
        text += "- " + line(level) + "\n";
    }
    return text;
}

}  // namespace sorting::arrow_rush
