/*
 * Checks the rules without a screen: the stored levels by playing them, the rest on small boards
 * and lists made by hand. Each random test seeds its own source, so a failure comes back the same
 * way on every run.
 */
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/world/content.h"
#include "engine/world/project_files.h"
#include "games/sorting/arrow_rush/level_maker.h"

namespace sorting::arrow_rush {
namespace {
using Level = ArrowRushLevelDesignData;
const std::string levelsPath = "games/sorting/arrow_rush/levels.data";
}  // namespace

// Overwrites the stored levels. The path is relative, so it has to be run from the project's root.
TEST(ArrowRushRules, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST(ArrowRushRules, EveryLevelIsWonByCareAndTheFirstByAnyTaps) {
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    const LevelList levels = *loadData<LevelList>(levelsPath);
    // levelsFile() leaves 13 of its 150 entries empty, 30 to 150 in tens, so 137 are filled.
    ASSERT_GE(std::ranges::count_if(levels, [](auto& level) { return !level.empty(); }), 120);
    Random source(7);
    auto wins = [&](const Level& level, float care) {
        int won = 0;
        // movesToWin() takes the level by value, so each of the 20 games starts with full targets.
        for (int i = 0; i < 20; i++) won += movesToWin(level, care, source) <= level.movesLimit;
        return won;
    };
    for (size_t i = 0; i < levels.size(); i++)
        if (!levels[i].empty()) EXPECT_GE(wins(levels[i], 1), 17) << "level " << i + 1;
    EXPECT_EQ(wins(levels[0], 0), 20);
    // The entry before the last, because the last one, 150, is an empty replay.
    EXPECT_LE(wins(levels[levels.size() - 2], 0), 5);
}

TEST(ArrowRushRules, AGroupWindsAroundOtherColoursButNeverAcrossACorner) {
    const char* rows[] = {"1110", "1020", "1101"};
    CellBoard<int> colors(4, 3);
    for (Cell cell : colors.cells()) colors[cell] = rows[cell.y][cell.x] - '0';
    EXPECT_EQ(GetNeighborList(colors, {0, 1}),
              (std::vector<Cell>{{0, 1}, {0, 0}, {1, 0}, {2, 0}, {0, 2}, {1, 2}}));
    // The 0 at {2, 2} touches this cell only at a corner, so the group stays at one.
    EXPECT_EQ(GetNeighborList(colors, {1, 1}).size(), 1u);
}

TEST(ArrowRushRules, AnEmptyOrMissingEntryReplaysOneOfTheLaterHalf) {
    LevelList levels;
    for (int number = 1; number <= 5; number++)
        levels.push_back(Level{.movesLimit = number, .Targets = {{}}});
    levels.emplace_back();
    Random source(1);
    // The sixth entry is empty and the others lie past the end. From 6 the lowest draw is 3, and
    // from higher numbers it is higher still, so 1 and 2 are never played.
    for (int level : {5, 6, 9'999'999}) {
        std::set<int> played;
        for (int i = 0; i < 200; i++) played.insert(levelEntry(levels, level, source).movesLimit);
        EXPECT_EQ(played, (std::set{3, 4, 5})) << level;
    }
    EXPECT_EQ(levelEntry(levels, 0, source).movesLimit, 1);
}

TEST(ArrowRushRules, TargetsBringTheirColoursAndOthersFillUp) {
    Level level{.totalColor = 5, .Targets = {{.colorIndex = 6, .spawnRate = 4}, {}}};
    Random source(1);
    SpawnList spawn(level, source);
    std::map<int, int> drawn;
    for (int i = 0; i < 4000; i++) drawn[spawn.GetRandomColor(source)]++;
    EXPECT_EQ(drawn.size(), 5u);
    // The weights are 4 for colour 6 and 1 for each of the other four, 8 in all: half of 4000
    // draws is 2000, an eighth is 500.
    EXPECT_NEAR(drawn[6], 2000, 150);
    EXPECT_NEAR(drawn[level.Targets[1].colorIndex], 500, 100);
    spawn.OnTargetFinished(6);
    EXPECT_FLOAT_EQ(spawn.entries[0].probability, 0.9f);
}

}  // namespace sorting::arrow_rush
