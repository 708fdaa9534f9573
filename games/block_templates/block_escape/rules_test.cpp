/*
 * Checks the stored levels and the rules of the board. One test plays each stored solution move by
 * move, and the others use a small level written out below to check reading, counting, undoing and
 * saving. The disabled test overwrites the stored levels. Paths are relative, so the tests have to
 * run from the project's root.
 */
#include <gtest/gtest.h>

#include "engine/world/content.h"
#include "engine/world/project_files.h"
#include "games/block_templates/block_escape/level_data.h"
#include "games/block_templates/block_escape/level_maker.h"

namespace block_templates::block_escape {
namespace {
constexpr const char* levelsPath = "games/block_templates/block_escape/levels.data";

BlockEscapeLevelData levelOf(const std::string& text) { return {text, "abc", 3}; }
// Stamp 1, grid 6, two blocks: a horizontal one of size 2 at (0, 3) and a vertical one of size 3
// at (4, 2). Two moves solve it: block 1 to (4, 0), then block 0 to (4, 3).
const std::string twoBlocks = "1;6;2;0;3;2;False;4;2;3; TRUE ;2;1;4;0;0;4;3;";
}  // namespace

TEST(BlockEscapeLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST(BlockEscapeLevels, EachIsSolvedByItsMovesWithinItsPar) {
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    const auto packs = loadData<std::vector<PackLevelFiles>>(levelsPath);
    // Three bundles of five packs.
    ASSERT_EQ(packs->size(), 15u);
    for (const PackLevelFiles& pack : *packs) {
        for (const std::string& text : pack.levelFiles) {
            const BlockEscapeLevelData level = levelOf(text);
            BlockEscapeLevelSaveData board(level);
            for (const Move& move : level.MovesToComplete()) {
                ASSERT_TRUE(board.fits(level)) << text;
                const auto [low, high] = board.reach(level, move.blockIndex);
                const Block& block = level.Blocks()[move.blockIndex];
                // Clamping to the reach makes a blocked move stop short, and the next check then
                // fails.
                board.MoveBlock(move.blockIndex, block.slidTo(std::clamp(block.along(move.pos), low, high)));
                ASSERT_EQ(board.blockPositions[move.blockIndex], move.pos) << text;
            }
            ASSERT_TRUE(board.isSolved(level)) << text;
            ASSERT_EQ(board.movesMade, level.par()) << text;
        }
    }
}

TEST(BlockEscapeLevels, AreReadFromTheirText) {
    const BlockEscapeLevelData level = levelOf(twoBlocks);
    EXPECT_EQ(std::tuple(level.Id(), level.Timestamp(), level.GridSize(), level.par()),
              std::tuple("abc_3", "1", 6, 2));
    // Block 1 covers (4, 3), so block 0 can start no further right than 2.
    EXPECT_EQ(BlockEscapeLevelSaveData(level).reach(level, 0), std::pair(0, 2));
    EXPECT_EQ(BlockEscapeLevelSaveData(level).reach(level, 1), std::pair(0, 3));
    // A negative count reads as no blocks, so the next number is the par.
    EXPECT_EQ(levelOf("1;6;-2;1;0;0;0").par(), 1);
    for (const char* bad : {"", "1;6;0", "1;6;1;0;3;2;1;0", "1;x;0;0", "1;6;0;2000000000;0"})
        EXPECT_ANY_THROW(levelOf(bad).Blocks()) << bad;
}

TEST(BlockEscapeRules, MovesAreCountedUndoneAndSaved) {
    const BlockEscapeLevelData level = levelOf(twoBlocks);
    BlockEscapeLevelSaveData board(level);
    EXPECT_FALSE(board.MoveBlock(0, {0, 3}));
    for (Move move : {Move{0, {2, 3}}, Move{0, {1, 3}}, Move{1, {4, 0}}})
        board.MoveBlock(move.blockIndex, move.pos);
    // Two slides of the same block in a row count as one move.
    EXPECT_EQ(board.movesMade, 2);
    EXPECT_EQ(board.UndoMove()->pos, (Cell{4, 2}));
    const std::string saved =
        R"({"timestamp":"","block_positions":[{"x":1,"y":3},{"x":4,"y":2}],"hint_used":false,"hint_index":0,)"
        R"("moves_made":1,"last_index":0,"undos":[{"i":0,"x":0,"y":3,"moves_made":0,"last_index":-1},)"
        R"({"i":0,"x":2,"y":3,"moves_made":1,"last_index":0}]})";
    EXPECT_EQ(toJson(BlockEscapeLevelSaveData(board.Save()).Save()), saved);

    // Each change breaks one rule: a block missing, two overlapping, one out of its lane, one over
    // the edge, an undo of block 2, an undo onto a taken cell, and a hint past the two moves.
    const std::pair<const char*, const char*> damages[] = {
        {R"(,{"x":4,"y":2})", ""},
        {R"("x":1,"y":3)", R"("x":3,"y":3)"},
        {R"("x":1,"y":3)", R"("x":1,"y":2)"},
        {R"("x":4,"y":2)", R"("x":4,"y":4)"},
        {R"("i":0,"x":0)", R"("i":2,"x":0)"},
        {R"("x":2)", R"("x":3)"},
        {R"(false,"hint_index":0)", R"(true,"hint_index":2)"}};
    for (auto [good, bad] : damages) {
        const std::string text = std::string(saved).replace(saved.find(good), strlen(good), bad);
        EXPECT_FALSE(BlockEscapeLevelSaveData(Json::parse(text)).fits(level)) << bad;
    }
}

}  // namespace block_templates::block_escape
