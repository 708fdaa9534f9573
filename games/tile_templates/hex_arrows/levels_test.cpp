#include <gtest/gtest.h>

#include "engine/world/content.h"
#include "engine/world/project_files.h"
#include "games/tile_templates/hex_arrows/level_maker.h"
#include "games/tile_templates/hex_arrows/puzzle_maker.h"

namespace tile_templates::hex_arrows {
namespace {
constexpr const char* levelsPath = "games/tile_templates/hex_arrows/levels.data";

StrongestLevelData levelOf(std::vector<std::string> rows) {
    return StrongestLevelData({.rows = std::move(rows)});
}
}  // namespace

TEST(HexLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST(HexLevels, EachCanBeWonAndNewThingsComeOneAtATime) {
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    auto database = loadData<StrongestLevelDatabase>(levelsPath);
    ASSERT_EQ(database->AmountOfLevels(), levelCount);
    std::set<ObjectType> objects{ObjectType::None};
    std::set<EffectType> effects;
    for (int index = 0; index < levelCount; index++) {
        SCOPED_TRACE(index + 1);
        const StrongestLevelData level = database->GetLevel(index);
        EXPECT_FALSE(solve(level).empty());
        const size_t known = objects.size() + effects.size();
        for (Cell cell : level.levelElements.cells()) {
            const StrongestLevelElementData& element = level.levelElements[cell];
            // Keys come with their chains.
            if (element.interactableObjectData.type != ObjectType::Key)
                objects.insert(element.interactableObjectData.type);
            for (auto& effect : element.tileEffects) effects.insert(effect.type);
        }
        EXPECT_LE(objects.size() + effects.size(), known + 1);
    }
    EXPECT_EQ(objects.size() + effects.size(), 11u);
    EXPECT_TRUE(solve(levelOf({"a0", "a3"})).empty());
}

TEST(HexGrid, StepsDependOnTheColumn) {
    EXPECT_EQ(Hex::Step({2, 3}, Direction::UpRight), (Cell{3, 3}));
    EXPECT_EQ(Hex::Step({2, 3}, Direction::DownRight), (Cell{3, 2}));
    EXPECT_EQ(Hex::Step({3, 3}, Direction::UpRight), (Cell{4, 4}));
    EXPECT_EQ(Hex::Step({-1, 0}, Direction::UpRight), (Cell{0, 1}));
    for (Cell from : {Cell{2, 3}, Cell{-1, 0}})
        for (Cell to : Hex::GetNeighbors(from)) {
            const Vec3 ahead =
                turnFromAngles({0, Hex::Angle(Hex::GetDirection(from, to, {})), 0}) * Vec3(0, 0, 1);
            EXPECT_NEAR(glm::dot(GetPosition(to) - GetPosition(from), ahead), 0.866f, 0.001f);
        }
}

TEST(HexGrid, WhereATileGoes) {
    const struct {
        std::vector<std::string> column;
        PathStatus status;
        size_t steps;
    } cases[] = {
        {{"a0"}, PathStatus::Allowed, 1},
        {{"a0", "K", ".", "a0"}, PathStatus::Allowed, 2},  // a hole is an edge
        {{"a0", "a0"}, PathStatus::Blocked, 0},
        {{"a0", "K", "W"}, PathStatus::Blocked, 1},
        {{"a0", "D0"}, PathStatus::Blocked, 0},
        {{"a0", "K", "S", "W"}, PathStatus::Stopped, 2},
        {{"a0", "R3"}, PathStatus::Allowed, 3},  // back over its own cell
        {{"a0", "R0", "R3"}, PathStatus::Blocked, 100},
    };
    for (auto& [column, status, steps] : cases) {
        const TilePath path = Puzzle(levelOf(column)).pathFrom({0, 0}, Direction::Up);
        EXPECT_EQ(std::pair(path.status, path.cells.size()), std::pair(status, steps))
            << testing::PrintToString(column);
    }
}

}  // namespace tile_templates::hex_arrows
