#include <gtest/gtest.h>

#include "engine/base/random.h"
#include "engine/world/content.h"
#include "engine/world/project_files.h"
#include "games/block_templates/dot_connect/level_maker.h"
#include "games/block_templates/dot_connect/line_board.h"

namespace block_templates::dot_connect {
namespace {
constexpr const char* levelsPath = "games/block_templates/dot_connect/levels.data";

struct Game {
    explicit Game(const std::string& text) : level(text, "abc", 0) {}
    LinePuzzleGame_LevelData level;
    LevelSaveData saved;
    LineBoard board{level, saved};

    void draw(const Way& cells) {
        for (Cell cell : cells) board.reach(cell);
        board.release();
    }
    Way line(int index) const { return board.lines()[index].positions(); }
};

//  a . . . . a
//  b . . . . b
//  c . . . c #
const std::string threeRows = R"(rows
{"rows": 3, "cols": 6, "cells": [[0,0,0,0,0,0], [0,0,0,0,0,0], [0,0,0,0,0,1]], "line_coords":
 [[0,0,0,1,0,2,0,3,0,4,0,5], [1,0,1,1,1,2,1,3,1,4,1,5], [2,0,2,1,2,2,2,3,2,4]]})";
}  // namespace

TEST(DotConnectLevels, DISABLED_Write) { writeFile(levelsPath, levelsFile()); }

TEST(DotConnectLevels, EachIsWonWithOneMoveALine) {
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    const auto packs = loadData<std::vector<PackLevelFiles>>(levelsPath);
    std::set<std::string> ids;
    for (const PackLevelFiles& pack : *packs) {
        for (const std::string& text : pack.levelFiles) {
            Game game(text);
            for (const Way& way : game.level.LinePositions()) game.draw(way);
            ASSERT_TRUE(game.board.CheckLevelComplete()) << text;
            ASSERT_EQ(game.saved.numMoves, game.level.lineCount()) << text;
            ids.insert(game.level.Id());
        }
    }
    EXPECT_EQ(ids.size(), 600u);
}

TEST(DotConnectRules, TheLineFollowsTheFinger) {
    const struct {
        const char* what;
        std::vector<Way> strokes;
        int line;
        Way expected;
        int moves;
    } cases[] = {
        {"sideways first", {{{0, 0}, {2, 2}}}, 0, {{0, 0}, {1, 0}, {1, 1}, {2, 1}, {2, 2}, {5, 0}}, 1},
        {"stops at a dot", {{{0, 0}, {0, 2}}}, 0, {{0, 0}, {5, 0}}, 0},
        {"stops at a block", {{{5, 1}, {5, 2}}}, 1, {{5, 1}, {0, 1}}, 0},
        {"back over itself", {{{0, 0}, {3, 0}, {1, 0}}}, 0, {{0, 0}, {1, 0}, {5, 0}}, 1},
        {"from an empty cell", {{{1, 0}, {0, 0}, {2, 0}}}, 0, {{0, 0}, {5, 0}}, 0},
        {"keeps the longer part",
         {{{0, 0}, {5, 0}}, {{2, 0}}},
         0,
         {{5, 0}, {4, 0}, {3, 0}, {2, 0}, {0, 0}},
         1},
        {"cut near its start",
         {{{0, 1}, {5, 1}}, {{0, 0}, {2, 0}, {2, 1}}},
         1,
         {{5, 1}, {4, 1}, {3, 1}, {0, 1}},
         2},
        {"cut near its end",
         {{{0, 1}, {5, 1}}, {{5, 0}, {3, 0}, {3, 1}}},
         1,
         {{0, 1}, {1, 1}, {2, 1}, {5, 1}},
         2},
        {"cut twice",
         {{{0, 1}, {5, 1}}, {{0, 0}, {1, 0}, {1, 1}, {2, 1}}},
         1,
         {{5, 1}, {4, 1}, {3, 1}, {0, 1}},
         2},
        {"cut unfinished", {{{0, 1}, {3, 1}}, {{0, 0}, {2, 0}, {2, 1}}}, 1, {{0, 1}, {1, 1}, {5, 1}}, 2},
        {"a cut taken back",
         {{{0, 1}, {2, 1}}, {{0, 0}, {1, 0}, {1, 1}, {1, 0}}},
         1,
         {{0, 1}, {1, 1}, {2, 1}, {5, 1}},
         2},
        {"the same from its other dot",
         {{{0, 2}, {4, 2}}, {{0, 0}, {1, 0}}, {{4, 2}, {0, 2}}},
         2,
         {{4, 2}, {3, 2}, {2, 2}, {1, 2}, {0, 2}},
         2},
    };
    for (const auto& one : cases) {
        Game game(threeRows);
        for (const Way& stroke : one.strokes) game.draw(stroke);
        EXPECT_EQ(game.line(one.line), one.expected) << one.what;
        EXPECT_EQ(game.saved.numMoves, one.moves) << one.what;
    }
}

TEST(DotConnectRules, AllPairsJoinedIsNotEnough) {
    Game game(R"(u
{"rows": 2, "cols": 2, "cells": [[0,0],[0,0]], "line_coords": [[0,0,1,0,1,1,0,1]]})");
    game.draw({{0, 0}, {1, 0}});
    EXPECT_EQ(
        std::tuple(game.board.completeLines(), game.board.fillPercent(), game.board.CheckLevelComplete()),
        std::tuple(1, 0, false));
    EXPECT_EQ(Game("\n{\"rows\": 1, \"cols\": 2, \"cells\": [[0,0]], \"line_coords\": [[0,0,0,1]]}")
                  .board.fillPercent(),
              100);
    EXPECT_EQ(Game("no line feed").level.GridRows(), 0);
}

TEST(DotConnectRules, HintsOutlastUndoAndReset) {
    Game game(threeRows);
    game.draw({{0, 0}, {1, 0}});
    EXPECT_EQ(game.board.fillPercent(), 10);
    game.board.ShowHint();
    EXPECT_EQ(std::pair(game.board.completeLines(), game.saved.numMoves), std::pair(1, 2));
    game.board.UndoLastMove();
    EXPECT_EQ(std::tuple(game.board.completeLines(), game.saved.numMoves, game.board.canUndo()),
              std::tuple(0, 1, false));
    game.board.ResetBoard();
    EXPECT_EQ(std::pair(game.board.completeLines(), game.saved.numMoves), std::pair(1, 1));
}

TEST(DotConnectRules, WhateverIsDrawnCanBeSavedAndNothingElseIsLoaded) {
    Game game(threeRows);
    Random random(5);
    for (int stroke = 0; stroke < 3000; stroke++) {
        if (stroke % 17 == 0) game.board.ShowHint();
        if (stroke % 23 == 0) game.board.UndoLastMove();
        game.draw(pickDistinct(game.level.GridCells().cells(), 5, random));
        ASSERT_TRUE(LevelSaveData(game.saved.Save()).fits(game.level)) << toJson(game.saved.Save());
    }
    for (const char* lines :
         {"[[0,0,0,5],[1,0,1,5]]", "[[0,0,0,4],[1,0,1,5],[2,0,2,4]]", "[[0,0,0,2,0,5],[1,0,1,5],[2,0,2,4]]",
          "[[0,0,-1,0,0,5],[1,0,1,5],[2,0,2,4]]", "[[0,0,0,1,1,1,0,5],[1,0,1,1,1,5],[2,0,2,4]]",
          "[[0,0,0,5],[1,0,1,5],[2,0,2,4]], \"hints\": [3]"})
        EXPECT_FALSE(LevelSaveData(Json::parse(formatText("{{\"placed_line_segments\": {0}}}", lines)))
                         .fits(game.level))
            << lines;
}

}  // namespace block_templates::dot_connect
