#include "engine/world/project_files.h"
#include "games/tile_templates/bus_stop/level_maker.h"
#include "games/tile_templates/bus_stop/map_utils.h"
#include "games/tile_templates/bus_stop/tile_map.h"

#include <gtest/gtest.h>

namespace tile_templates::bus_stop {
namespace {
using Cells = std::vector<Cell>;
constexpr const char* levelsPath = "games/tile_templates/bus_stop/levels.data";

BusStopElementTypeMap mapOf(const std::vector<std::string>& rows) {
    BusStopElementTypeMap map(int(rows[0].size()), int(rows.size()));
    for (Cell cell : map.cells()) map[cell] = typeOfSign(rows[cell.y][cell.x]);
    return map;
}

class BusStopLevels : public testing::Test {
protected:
    std::shared_ptr<void> files = addContentSource(std::make_shared<ProjectFiles>("."));
    Data<BusStopLevelDatabase> database = loadData<BusStopLevelDatabase>(levelsPath);
};
}  // namespace

TEST_F(BusStopLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST_F(BusStopLevels, EachCanBeWon) {
    ASSERT_EQ(int(database->levels.size()), levelCount);
    for (int index = 0; index < levelCount; index++)
        EXPECT_FALSE(solve(database->GetLevel(index)).empty()) << "level " << index + 1;
    EXPECT_TRUE(solve(BusStopLevelData({.map = {"B", "B", "B", "G", "G", "G", "Y", "R", "R", "R", "Y", "Y"},
                                        .buses = "RBGY"}))
                    .empty());
}

TEST_F(BusStopLevels, AfterTheListTheyAreDrawn) {
    BusStopLevelDatabase five{std::vector(5, WrittenLevel{.map = {"R"}, .useInRandomizer = false})};
    EXPECT_EQ(five.GetRandomLevelIndex(2, 4, true), 2);
    EXPECT_EQ(five.GetRandomLevelIndex(7, 1, true), 1);
    EXPECT_EQ(five.GetRandomLevelIndex(7, 9, false), 4);  // none qualifies
    five.levels[3].useInRandomizer = true;
    std::set<int> drawn;
    for (int i = 0; i < 100; i++) drawn.insert(five.GetRandomLevelIndex(-1, 1, false));
    EXPECT_EQ(drawn, (std::set{1, 3}));
}

TEST(BusStopMap, WhoMayLeaveAndHow) {
    using namespace BusStopMapUtils;
    const BusStopElementTypeMap map = mapOf({"R.#R", "G.#.", "#B#Y"});
    EXPECT_EQ(GetAvailableElementsNew(map), (Cells{{0, 0}, {3, 0}, {0, 1}, {1, 2}}));
    EXPECT_TRUE(std::ranges::count(GetAvailableElements(map), Cell{3, 2}));
    EXPECT_EQ(CalculatePath({3, 0}, map), (Cells{{3, -1}}));
    EXPECT_EQ(CalculatePath({0, 1}, map), (Cells{{1, 1}, {1, -1}}));
    EXPECT_EQ(CalculatePath({3, 2}, map), Cells{});
    EXPECT_EQ(CalculatePath({0, 1}, mapOf({".", "R"})), (Cells{{0, -1}}));
    // Of two exits the left one; stepping back from it, further back comes before right.
    EXPECT_EQ(CalculatePath({1, 2}, mapOf({".#.", "...", ".R."})), (Cells{{0, 2}, {0, 1}, {0, -1}}));
}

// Every kerb and every arm of a corner ends where another one does: no gap and no overlap, whatever the
// walls.
TEST_F(BusStopLevels, TheKerbsMeet) {
    std::vector<std::vector<std::string>> maps{{"R"}, {"#R#", "R#R", "RR#"}};
    for (const WrittenLevel& level : database->levels) maps.push_back(level.map);
    for (const auto& rows : maps) {
        std::map<std::pair<int, int>, int> ends;
        for (const TilePiece& piece : layTiles(mapOf(rows), 10)) {
            const std::vector<Vec2> own[] = {{},
                                             {{piece.length / 2, 0}, {-piece.length / 2, 0}},
                                             {{0.32f, 0}, {0, -0.32f}},
                                             {{-0.16f, 0}, {0, 0.16f}}};
            for (Vec2 end : own[piece.kind]) {
                const Vec2 at = (piece.place + turned(end, -piece.yaw)) * 100.0f;
                if (std::abs(at.x) < 2000) ends[{rounded(at.x), rounded(at.y)}]++;
            }
        }
        for (auto& [at, count] : ends)
            ASSERT_EQ(count % 2, 0) << testing::PrintToString(rows) << " at " << at.first << ", "
                                    << at.second;
    }
}

}  // namespace tile_templates::bus_stop
