/*
 * Answers the game's questions on plain data, from the size of a bomb to the lines that could be
 * drawn. possibleLines() starts lengthen() at each filled cell, and that searches depth first
 * through neighbours of one colour. The line, the best one and the step budget go by reference, so
 * all branches of one search share them. Supply counts what each column has taken, so each next()
 * call moves that column on.
 */
#include "games/sorting/link_blocks/rules.h"

namespace sorting::link_blocks {
namespace {
constexpr int bigBombLine = 5;
constexpr Bomb superBomb{15, 3};
constexpr int stepsOfSearch = 60;  // for each end of a line; a patch of one colour has endless ways

void lengthen(const Fruits& fruits, Chain& line, Chain& best, size_t longest, int& stepsLeft) {
    if (line.size() > best.size()) best = line;
    for (Cell step : eightAround) {
        if (best.size() >= longest || stepsLeft <= 0) return;
        const Cell next = line.back() + step;
        // Without the count two neighbours would pass the line back and forth, as a cell could be
        // used twice.
        if (!fruits.contains(next) || fruits[next] != fruits[line[0]] || std::ranges::count(line, next))
            continue;
        line.push_back(next);
        lengthen(fruits, line, best, longest, --stepsLeft);
        line.pop_back();
    }
}
}  // namespace

Bomb bombFor(int lineLength, bool superCombo) {
    if (superCombo) return superBomb;
    // Five cells give a range of 2.5, twenty or more give 10, and four give 0, so that big() is
    // false.
    return {lineLength >= bigBombLine ? std::clamp(float(lineLength) / 2, 1.0f, 10.0f) : 0};
}

std::optional<size_t> countBlock(std::vector<Objective>& objectives, FruitTowerBlockColor color) {
    auto found = std::ranges::find(objectives, color, &Objective::Color);
    if (found == objectives.end() || found->Count < 1) return {};
    found->Count--;
    return found - objectives.begin();
}

bool allDone(const std::vector<Objective>& objectives) {
    return std::ranges::none_of(objectives, [](const Objective& one) { return one.Count >= 1; });
}

FruitTowerBlockColor Supply::next(int column, Random& random) {
    const BlockDataColumn& script = level->BlockData.at(column);
    const size_t place = taken[column]++;
    if (place < script.size()) return FruitTowerBlockColor(script[place] - 'A');
    return pick(level->LevelObjectives, random).Color;
}

std::vector<Chain> possibleLines(const Fruits& fruits, int longest) {
    std::vector<Chain> lines;
    for (Cell end : fruits.cells()) {
        if (!fruits[end]) continue;
        Chain line{end}, best;
        int stepsLeft = stepsOfSearch;
        lengthen(fruits, line, best, longest, stepsLeft);
        // The search grew away from `end`, so the chain is turned round to make `end` its last
        // cell.
        if (best.size() >= shortestLine) lines.emplace_back(best.rbegin(), best.rend());
    }
    return lines;
}

}  // namespace sorting::link_blocks
