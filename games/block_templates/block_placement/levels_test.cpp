/*
 * Checks the stored levels, the reading of one level's text and the board that shapes go on. The
 * check of the stored levels plays each one to its end, putting every shape where its own text
 * lists it. Checks that need just a small level write it out and pass it through levelOf(), so
 * they do not depend on the stored file. The test that writes levels.data is disabled, so an
 * ordinary run leaves that file as it is.
 */
#include <gtest/gtest.h>

#include "engine/world/content.h"
#include "engine/world/project_files.h"
#include "games/block_templates/block_placement/board.h"
#include "games/block_templates/block_placement/level_maker.h"

namespace block_templates::block_placement {
namespace {
using Cells = std::vector<Cell>;
constexpr const char* levelsPath = "games/block_templates/block_placement/levels.data";

BlockPuzzleLevelData levelOf(const std::string& text) { return {text, "abc", 3}; }

// Walks outward from the anchor, with the growing list as its own queue. A cell joins it only if
// it belongs to the shape and is not yet listed, so equal sizes mean that the whole shape was
// reached. A cell that the shape names twice would make this false.
bool isConnected(const Shape& shape, Tiling tiling) {
    Cells reached{shape.Anchor()};
    for (size_t next = 0; next < reached.size(); next++)
        for (Cell cell : cellsBeside(tiling, reached[next]))
            if (std::ranges::count(shape.cellPositions, cell) && !std::ranges::count(reached, cell))
                reached.push_back(cell);
    return reached.size() == shape.cellPositions.size();
}
}  // namespace

TEST(BlockPuzzleLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST(BlockPuzzleLevels, EachIsFilledByItsConnectedShapes) {
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    const auto packs = loadData<std::vector<PackLevelFiles>>(levelsPath);
    ASSERT_EQ(packs->size(), 20u);
    for (const PackLevelFiles& pack : *packs) {
        EXPECT_GE(pack.levelFiles.size(), 25u);
        for (const std::string& text : pack.levelFiles) {
            const BlockPuzzleLevelData level = levelOf(text);
            Board board(level);
            for (const Shape& shape : level.Shapes()) {
                // A board that is full before a shape goes on has a shape too many, and one that
                // is not full after the last has a hole. Together the two checks demand an exact
                // filling.
                ASSERT_FALSE(board.isFull()) << text;
                ASSERT_TRUE(isConnected(shape, tilingOf(level))) << text;
                ASSERT_TRUE(board.canPlace(shape, shape.Anchor())) << text;
                board.place(shape, shape.Anchor());
            }
            ASSERT_TRUE(board.isFull()) << text;
        }
    }
}

TEST(BlockPuzzleLevels, AreReadFromTheirText) {
    // Two rows of three cells: 9 9 -3 above 1 -3 -3. The 1 is a block, and the other numbers name
    // shapes, which come in the order of their first cell, so 9 goes before -3. The second shape
    // holds (2,0), (1,1) and (2,1): its anchor is (2,0), though its bounds begin at (1,0).
    const BlockPuzzleLevelData level = levelOf(" ts,0, TRUE,\n2,3,9,9,-3,1,-3,-3\n,ignored");
    EXPECT_EQ(level.Id(), "abc_3");
    EXPECT_EQ(level.Timestamp(), " ts");
    EXPECT_EQ(level.GridCellTypes()[(Cell{0, 1})], CellType::Block);
    ASSERT_EQ(level.Shapes().size(), 2u);
    EXPECT_EQ(level.Shapes()[0].cellPositions, (Cells{{0, 0}, {1, 0}}));
    const Shape& second = level.Shapes()[1];
    EXPECT_EQ((Cells{second.Anchor(), second.boundsMin, second.boundsSize}), (Cells{{2, 0}, {1, 0}, {2, 2}}));
    EXPECT_TRUE(levelOf("ts,0,false,-1,4").Shapes().empty());
    // In turn: no text, no column count, a flag that is not a word, too few cells, a cell that is
    // not a number, and a size whose cell count does not fit an int.
    for (const char* bad : {"", "ts,0,False,1", "ts,0,1,1,1,2", "ts,0,False,1,2,2", "ts,0,False,1,1,x",
                            "ts,0,False,2000000000,2000000000,2"})
        EXPECT_ANY_THROW(levelOf(bad).Shapes()) << bad;
}

// Squares: 400 / 8 = 50 is tighter than 400 / 4 = 100. Five triangles in a row span three widths,
// so 300 / 3 = 100. Upright hexagons need half a width more for the shifted row, so 350 / 3.5 =
// 100, and flat ones are the same with the axes swapped. Rows run downwards, hence the negative y.
TEST(BlockPuzzleBoard, TilesAndTrayHaveTheirSizes) {
    const struct {
        Tiling tiling;
        CellBounds cells;
        Vec2 area;
        float most;
        Vec2 size, secondRow;
    } cases[] = {{Tiling::squares, {8, 4}, {400, 400}, 100, {50, 50}, {50, -50}},
                 {Tiling::triangles, {5, 2}, {300, 300}, 200, {100, 86.603f}, {50, -86.603f}},
                 {Tiling::uprightHexagons, {3, 3}, {350, 1000}, 1000, {100, 115.47f}, {150, -86.603f}},
                 {Tiling::flatHexagons, {3, 3}, {1000, 350}, 1000, {115.47f, 100}, {86.603f, -150}}};
    for (const auto& one : cases) {
        const Vec2 size = GetTileSize(one.tiling, one.cells, one.area, one.most);
        EXPECT_LT(glm::distance(size, one.size), 0.01f);
        EXPECT_LT(glm::distance(GetTilePosition(one.tiling, {1, 1}, size), one.secondRow), 0.01f);
    }
    // The trays have 4, 10 and 18 places, enough for 3, 9 and 17.
    EXPECT_EQ(trayFor(3, 4), (CellBounds{4, 1}));
    EXPECT_EQ(trayFor(9, 4), (CellBounds{5, 2}));
    EXPECT_EQ(trayFor(17, 4), (CellBounds{6, 3}));
}

// Wherever a shape is put, the cells that it takes are those that its picture covers.
TEST(BlockPuzzleBoard, AMovedShapeKeepsItsForm) {
    for (const char* kind : {"0,False", "2,False", "2,True"}) {
        const BlockPuzzleLevelData level = levelOf(formatText("ts,{0},3,3,2,3,3,2,4,3,4,4,5", kind));
        // Rows of hexagons are shifted by half a tile, so adding one fixed cell offset would bend
        // a shape that moves by an odd number of rows. The distances between tile positions show
        // this. The index i relies on cellsCovered() keeping the order of cellPositions.
        auto place = [&](Cell cell) { return GetTilePosition(tilingOf(level), cell, Vec2(100)); };
        for (const Shape& shape : level.Shapes())
            for (Cell cell : level.GridCellTypes().cells())
                for (int i = 0; Cell covered : Board(level).cellsCovered(shape, cell))
                    EXPECT_EQ(place(covered) - place(cell),
                              place(shape.cellPositions[i++]) - place(shape.Anchor()));
    }
}

TEST(BlockPuzzleBoard, AShapeNeedsFreeCellsOfItsOwnDirection) {
    // Triangles in two rows of five: 2 2 3 3 0 above 4 4 4 1 5. The first shape takes (0,0) and
    // (1,0).
    const BlockPuzzleLevelData level = levelOf("ts,1,False,2,5,2,2,3,3,0,4,4,4,1,5");
    Board board(level);
    const Shape& shape = level.Shapes()[0];
    EXPECT_TRUE(board.canPlace(shape, {2, 0}));
    EXPECT_TRUE(board.canPlace(shape, {1, 1}));
    // At (1,0) both cells are free, but the triangle there points the other way. The rest have the
    // right direction and fail otherwise: (4,0) would need a sixth column, (3,1) is a block, and
    // the last two lie outside.
    for (Cell cell : Cells{{1, 0}, {4, 0}, {3, 1}, {-2, 0}, {9, 9}})
        EXPECT_FALSE(board.canPlace(shape, cell));
    board.place(level.Shapes()[1], {2, 0});
    EXPECT_FALSE(board.canPlace(shape, {2, 0}));
    board.remove(level.Shapes()[1]);
    EXPECT_TRUE(board.canPlace(shape, {2, 0}));
}

}  // namespace block_templates::block_placement
