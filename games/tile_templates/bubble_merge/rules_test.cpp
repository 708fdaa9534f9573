/*
 * Checks the rules that need no screen: how the spawn queue is built from a recipe, which level
 * follows the last one, and how spawn points are spread. The fixture seeds the random numbers and
 * gives access to the project's files, so each test starts from the same state. One disabled test
 * is a tool that writes the level file.
 */
#include <gtest/gtest.h>

#include "engine/base/random.h"
#include "engine/world/project_files.h"
#include "games/tile_templates/bubble_merge/level_maker.h"
#include "games/tile_templates/bubble_merge/poisson_disc_sampler.h"

namespace tile_templates::bubble_merge {
namespace {
using enum MCPBranch;
const std::string folder = "games/tile_templates/bubble_merge/";

class BubbleMergeRules : public testing::Test {
protected:
    // A fixed seed, so that a failure can be repeated.
    BubbleMergeRules() { seedRandom(1); }
    std::shared_ptr<void> files = addContentSource(std::make_shared<ProjectFiles>("."));
};
}  // namespace

// Overwrites levels.data from shapes.data. The paths are relative, so it must run from the
// project's root.
TEST_F(BubbleMergeRules, DISABLED_Write) {
    writeFile(folder + "levels.data",
              levelsFile(*loadData<std::vector<MCPLevelShape>>(folder + "shapes.data")));
}

TEST_F(BubbleMergeRules, TheQueueHoldsWhatTheRecipeIsMadeOf) {
    struct Case {
        Requirement line;
        int ice, boxes, queued, frozen, boxed;
    };
    // A bubble of stage 2 takes 4 of stage 0, so 3 of them queue 12. In the second case only 3 are
    // queued: the 5 ices stop at 3, and no bubble is left for the box.
    for (const Case& one : {Case{{Bat, 2, 3}, 2, 2, 12, 2, 2}, Case{{Bat, 0, 3}, 5, 1, 3, 3, 0}}) {
        MCPLevel level{.requirements = {.recipe = {{one.line}},
                                        .iceBubblesPerLevel = one.ice,
                                        .boxesPerLevel = one.boxes}};
        level.Init();
        auto count = [&](auto test) { return std::ranges::count_if(level.spawnQueue, test); };
        EXPECT_EQ(count([](auto& entry) { return entry.branch == Bat && entry.stageId == 0; }), one.queued);
        // Ice and boxes are counted apart, so a boxed bubble must not pass for a frozen one.
        EXPECT_EQ(count([](auto& entry) { return entry.iceHP > 0 && entry.boxHP == 0; }), one.frozen);
        EXPECT_EQ(count([](auto& entry) { return entry.boxHP > 0; }), one.boxed);

        level.AddBubbleToQueue({Clover, 3});
        // One bubble of stage 3 comes back as 8 entries, 2 to the power of 3, and they do not take
        // the end of the queue.
        EXPECT_EQ(int(level.spawnQueue.size()), one.queued + 8);
        EXPECT_EQ(level.spawnQueue.back().branch, Bat);
        EXPECT_EQ(level.TryGetSimilarSpawnData({Clover, 2})->branch, Clover);
        // Nothing of this branch was queued, so there is nothing similar to find.
        EXPECT_FALSE(level.TryGetSimilarSpawnData({Bones, 0}));
    }
}

TEST_F(BubbleMergeRules, AfterTheLastLevelOneIsDrawn) {
    auto limitsDrawn = [](std::vector<MCPLevel> levels) {
        const MCPLevelDatabase database{.levels = std::make_shared<std::vector<MCPLevel>>(levels)};
        std::set<int> limits;
        // The index is one past the last level. Fifty draws make it next to certain that each
        // usable level turns up.
        for (int i = 0; i < 50; i++) limits.insert(database.GetLevel(int(levels.size())).turnsLimit);
        return limits;
    };
    auto level = [](int limit, bool usable) {
        return MCPLevel{.turnsLimit = limit, .canBeUsedInRandomizer = usable};
    };
    EXPECT_EQ(limitsDrawn({level(1, true), level(2, false), level(3, true)}), (std::set{1, 3}));
    // If no level may be drawn, the last one is played again.
    EXPECT_EQ(limitsDrawn({level(1, false), level(2, false)}), std::set{2});
}

TEST_F(BubbleMergeRules, SpawnPlacesFillTheirAreaAndKeepApart) {
    const std::vector<Vec2> points = MCPPoissonDiscSampler(6, 8, 1).Samples();
    EXPECT_GT(points.size(), 28u);
    for (size_t i = 0; i < points.size(); i++) {
        // The extra parentheses keep the macro from splitting the braces at their commas.
        EXPECT_TRUE((Bounds2D{{0, 0}, {6, 8}}.contains(points[i])));
        for (size_t j = 0; j < i; j++) EXPECT_GE(glm::distance(points[i], points[j]), 1);
    }
    // The diagonal of this area is about 0.71, less than the radius, so a second point can never
    // fit.
    EXPECT_EQ(MCPPoissonDiscSampler(0.5f, 0.5f, 1).Samples().size(), 1u);
}

}  // namespace tile_templates::bubble_merge
