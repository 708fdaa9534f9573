#include "games/sorting/link_blocks/rules.h"

namespace sorting::link_blocks {
namespace {
constexpr int bigBombLine = 5;
constexpr Bomb superBomb{15, 3};
constexpr float cellRadius = 0.45f;  // of the cells' colliders, which a bomb has to reach
constexpr int stepsOfSearch = 60;    // for each end of a line; a patch of one colour has endless ways

void lengthen(const Fruits& fruits, Chain& line, Chain& best, size_t longest, int& stepsLeft) {
    if (line.size() > best.size()) best = line;
    for (Cell step : eightAround) {
        if (best.size() >= longest || stepsLeft <= 0) return;
        const Cell next = line.back() + step;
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
        if (best.size() >= shortestLine) lines.emplace_back(best.rbegin(), best.rend());
    }
    return lines;
}

Match::Match(const FruitTowerLevelProperties& level, uint64_t seed)
    : fruits(GetGridSize(level.GridSize).columns, GetGridSize(level.GridSize).rows),
      objectives(level.LevelObjectives),
      supply(level),
      random(seed) {
    fall();
}

void Match::pop(const Chain& line) {
    Cell last = line.back();
    for (Cell cell : line) {
        if (cell == line.back()) break;
        countBlock(objectives, *std::exchange(fruits[cell], std::nullopt));
        if (cell.x == last.x && cell.y > line.back().y) last.y++;
    }
    const Bomb bomb = bombFor(int(line.size()), line.size() >= superComboLine);
    if (bomb.big()) fall();
    else last = line.back();

    // What both bars of the cross reach counts twice.
    std::vector<Cell> hit;
    for (Vec2 bar : {Vec2(bomb.range, bomb.thickness), Vec2(bomb.thickness, bomb.range)})
        for (Cell cell : fruits.cells()) {
            const Vec2 beside = glm::abs(Vec2(cell.x - last.x, cell.y - last.y)) - bar / 2.0f;
            if (fruits[cell] && glm::length(glm::max(beside, 0.0f)) < cellRadius) hit.push_back(cell);
        }
    for (Cell cell : hit) countBlock(objectives, *fruits[cell]);
    for (Cell cell : hit) fruits[cell].reset();
    fall();
}

void Match::fall() {
    for (int x = 0; x < fruits.columns; x++) {
        int lowestGap = fruits.rows - 1;
        for (int y = lowestGap; y >= 0; y--)
            if (fruits[{x, y}]) std::swap(fruits[{x, y}], fruits[{x, lowestGap--}]);
        for (int y = lowestGap; y >= 0; y--) fruits[{x, y}] = supply.next(x, random);
    }
}

}  // namespace sorting::link_blocks
