/*
 * Turns a level number into a level, the level's targets into weighted colours, and a tap into a
 * group of cells. SpawnList writes the colours it draws back into the level it is given, so
 * targets must be read after it is built.
 */
#include "games/sorting/arrow_rush/rules.h"

#include <numeric>

#include "games/kit/holds.h"

namespace sorting::arrow_rush {
namespace {
constexpr float finishedWeight = 0.9f;
constexpr int mostReplayDraws = 200;
constexpr Cell searchOrder[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};

// The cell goes in before its colour is checked, so tapping a cell without colour gives a group of
// one.
void gather(const CellBoard<int>& colors, Cell cell, std::vector<Cell>& group) {
    group.push_back(cell);
    if (colors[cell] == noColor) return;
    for (Cell next : colors.neighbours(cell, searchOrder))
        if (colors[next] == colors[cell] && !holds(group, next)) gather(colors, next, group);
}
}  // namespace

// Each draw is lower than the number before: 7 leads to 4, 5 or 6, and 6 to 3, 4 or 5. At 1 the
// first entry is taken as it is, and at() throws if there are no levels.
ArrowRushLevelDesignData levelEntry(const LevelList& levels, int level, Random& source) {
    int number = level + 1;
    for (int draw = 0; draw < mostReplayDraws && number > 1; draw++) {
        if (number <= std::ssize(levels) && !levels[number - 1].empty()) return levels[number - 1];
        number = randomInt(rounded(number / 2.0f), number, source);
    }
    return levels.at(0);
}

SpawnList::SpawnList(ArrowRushLevelDesignData& level, Random& source) {
    std::vector<int> pool(kMaxColorNumber);
    std::iota(pool.begin(), pool.end(), 0);
    // Two targets of one colour make two entries, whose weights add up.
    auto add = [&](int color, float weight) {
        entries.push_back({color, weight});
        std::erase(pool, color);
    };
    for (auto& target : level.Targets) {
        if (target.colorIndex == noColor) target.colorIndex = pick(pool, source);
        add(target.colorIndex, target.spawnRate);
    }
    while (std::ssize(entries) < level.totalColor && !pool.empty()) add(pick(pool, source), 1);
}

int SpawnList::GetRandomColor(Random& source) const {
    int place = pickWeighted(entries, &ArrowRushLevelDesignData::SpawnProbability::probability, source);
    return place < 0 ? noColor : entries[place].number;
}

void SpawnList::OnTargetFinished(int colIndex) {
    for (auto& entry : entries)
        if (entry.number == colIndex) entry.probability = finishedWeight;
}

std::vector<Cell> GetNeighborList(const CellBoard<int>& colors, Cell tapped) {
    std::vector<Cell> group;
    gather(colors, tapped, group);
    return group;
}

}  // namespace sorting::arrow_rush
