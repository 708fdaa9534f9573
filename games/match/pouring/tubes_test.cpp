// The last test writes the levels of both games anew:
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=Pouring.DISABLED_MakeLevels
#include <numeric>

#include "engine/base/random.h"
#include "games/match/pouring/test_levels.h"
#include "games/match/water_sort/levels.h"

namespace match::pouring {
namespace {

TEST(Pouring, TheTwoRulesDifferWhereARunDoesNotFit) {
    const struct {
        Tube from, to;
        int asMuchAsFits, wholeRun;
    } cases[] = {{{0, 1, 1}, {}, 2, 2},        {{0, 1, 1}, {1, 1}, 2, 2},
                 {{0, 1, 1}, {0, 0, 1}, 1, 0}, {{0, 0}, {1, 1, 0}, 1, 0},
                 {{1, 0, 1}, {1}, 1, 1},       {{0}, {1}, 0, 0},
                 {{0}, {1, 1, 1, 0}, 0, 0},    {{}, {}, 0, 0}};
    for (const auto& one : cases) {
        EXPECT_EQ(unitsPoured(one.from, one.to, PourRule::asMuchAsFits), one.asMuchAsFits);
        EXPECT_EQ(unitsPoured(one.from, one.to, PourRule::wholeRun), one.wholeRun);
    }
    EXPECT_TRUE(isSorted({{0, 0, 0, 0}, {1, 1}, {}}));
    EXPECT_FALSE(isSorted({{0, 0}, {0, 0}}));
    EXPECT_FALSE(solve({{0, 1, 0, 1}, {1, 0, 1, 0}}, PourRule::asMuchAsFits));
}

// ---- The level maker

struct Stage {
    int levels, colors, spareTubes;
    int fewestRuns, mostRuns;  // how finely the colours are mixed
};
constexpr int trials = 40, longestTrial = 100;
constexpr float poursWorthOfTraps =
    8;  // where random play always gets stuck, a level counts as so much longer
constexpr int fewestToChooseFrom = 6;  // few colours are any of the six that differ most

// Colours are numbered as they turn up, so that a level in other colours is seen to be the same.
Tubes plainForm(Tubes tubes) {
    std::vector<int> names(tubes.size());
    std::iota(names.begin(), names.end(), 0);
    if (tubes.size() > 6) return std::sort(tubes.begin(), tubes.end()), tubes;  // too many to meet twice
    Tubes least;
    do {
        Tubes renamed = tubes;
        for (Tube& tube : renamed)
            for (int& color : tube) color = names[color];
        std::sort(renamed.begin(), renamed.end());
        if (least.empty() || renamed < least) least = renamed;
    } while (std::next_permutation(names.begin(), names.end()));
    return least;
}

Tubes deal(const Stage& stage, int runs, Random& chance) {
    Tubes tubes;
    for (int color = 0; color < stage.colors; color++) tubes.emplace_back(tubeCapacity, color);
    auto anyUnit = [&]() -> int& {
        Tube& tube = tubes[randomInt(0, stage.colors, chance)];
        return tube[randomInt(0, tubeCapacity, chance)];
    };
    while (runsIn(tubes) < runs) {
        int& one = anyUnit();
        std::swap(one, anyUnit());
    }
    tubes.resize(stage.colors + stage.spareTubes);
    return tubes;
}

float stuckChance(const Tubes& start, PourRule rule, Random& chance) {
    int stuck = 0;
    for (int trial = 0; trial < trials; trial++) {
        Tubes tubes = start;
        for (int i = 0; i < longestTrial && !usefulPours(tubes, rule).empty(); i++)
            makePour(tubes, pick(usefulPours(tubes, rule), chance), rule);
        stuck += !isSorted(tubes);
    }
    return float(stuck) / trials;
}

std::vector<Tubes> makeLevels(std::vector<Tubes> levels, const std::vector<Stage>& stages, PourRule rule,
                              Random& chance) {
    std::set<Tubes> known;
    for (const Stage& stage : stages) {
        std::multimap<float, Tubes> byHardness;
        while (int(byHardness.size()) < stage.levels) {
            Tubes tubes = deal(stage, randomInt(stage.fewestRuns, stage.mostRuns + 1, chance), chance);
            if (runsIn(tubes) > stage.mostRuns || std::any_of(tubes.begin(), tubes.end(), isComplete))
                continue;
            const auto way = solve(tubes, rule);
            if (!way || !known.insert(plainForm(tubes)).second) continue;

            std::vector<int> colors(std::clamp(stage.colors + 1, fewestToChooseFrom, colorCount));
            std::iota(colors.begin(), colors.end(), 0);
            colors = shuffled(colors, chance);
            for (Tube& tube : tubes)
                for (int& color : tube) color = colors[color];
            byHardness.emplace(float(way->size()) + poursWorthOfTraps * stuckChance(tubes, rule, chance),
                               tubes);
        }
        for (const auto& [hardness, tubes] : byHardness) levels.push_back(tubes);
    }
    // With one spare tube hardly anybody wins who doesn't plan ahead: those levels come last.
    std::ranges::stable_partition(levels,
                                  [](const Tubes& tubes) { return std::ranges::count(tubes, Tube()) != 1; });
    return levels;
}

void writeWaterLevels(const std::string& mode, const std::vector<Tubes>& levels) {
    std::string text;
    for (int i = 0; i < int(levels.size()); i++) {
        water_sort::WSPLevel level{i + 1};
        for (const Tube& tube : levels[i]) level.map.push_back({tube});
        text += (i ? ",\n  " : "  ") + toJson(level);
    }
    writeFile("games/match/water_sort/levels/" + mode + ".data", "{\"levels\": [\n" + text + "\n ]}\n");
}

TEST(Pouring, DISABLED_MakeLevels) {
    Random chance(1);
    auto water = [&](const std::vector<Tubes>& first, const std::vector<Stage>& stages) {
        return makeLevels(first, stages, PourRule::asMuchAsFits, chance);
    };
    writeWaterLevels("easy", water({{{0, 0, 0}, {0}}, {{1, 1, 2, 2}, {2, 2}, {1, 1}}}, {{4, 2, 2, 4, 6},
                                                                                        {4, 2, 1, 5, 8},
                                                                                        {20, 3, 2, 6, 9},
                                                                                        {15, 3, 2, 10, 12},
                                                                                        {25, 4, 2, 9, 12},
                                                                                        {20, 4, 2, 13, 16}}));
    writeWaterLevels("normal", water({}, {{5, 3, 2, 6, 9},
                                          {15, 4, 2, 11, 16},
                                          {25, 5, 2, 13, 20},
                                          {8, 4, 1, 10, 14},
                                          {37, 6, 2, 17, 24}}));
    writeWaterLevels("hard", water({}, {{3, 4, 2, 10, 14},
                                        {12, 6, 2, 18, 24},
                                        {20, 7, 2, 22, 28},
                                        {8, 5, 1, 14, 18},
                                        {20, 8, 2, 26, 32},
                                        {17, 9, 2, 30, 36},
                                        {10, 10, 2, 34, 40}}));

    std::string text =
        "# Made by pouring/tubes_test.cpp. Each line is a level: its tubes' colours, from the bottom.\n";
    for (const Tubes& level : makeLevels({{{1, 1}, {1, 1}}, {{0, 0, 0, 2}, {2, 2, 2}, {0}}},
                                         {{6, 2, 2, 4, 8},
                                          {17, 3, 2, 6, 12},
                                          {25, 4, 2, 9, 16},
                                          {25, 5, 2, 13, 20},
                                          {20, 6, 2, 17, 24},
                                          {15, 7, 2, 22, 28},
                                          {10, 8, 2, 26, 32}},
                                         PourRule::wholeRun, chance))
        text += "- " + toJson(level) + "\n";
    writeFile("games/match/liquid_sort/levels.data", text);
}

}  // namespace
}  // namespace match::pouring
