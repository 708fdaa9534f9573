/*
 * Checks the farm's rules on small boards, then plays the scenes through stored games, taps and
 * buttons. play() saves a farm and opens the board, so the game under test comes up through its
 * own loading, and reopening the scene checks what was stored. game() looks the component up anew
 * at each call, as open() replaces the scene. Cells are {x, y}, counted from the top left.
 */
#include "games/match/triple_merge/triple_merge.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace match::triple_merge {
namespace {
// Rows from the top: digits are levels, X is 10, c a cow, b a bucket, m milk, r the reward.
Farm farmOf(const std::vector<std::string>& rows) {
    const std::map<char, int> signs{
        {'.', 0}, {'X', 10}, {'c', Code::cow}, {'b', Code::bucket}, {'m', Code::milk}, {'r', Code::reward}};
    Farm farm;
    for (int y = 0; y < int(rows.size()); y++)
        for (int x = 0; x < int(rows[y].size()); x++)
            farm.MapData[{x, y}] = signs.contains(rows[y][x]) ? signs.at(rows[y][x]) : rows[y][x] - '0';
    return farm;
}

class MergingFarm : public GameTest {
protected:
    static TF_TouchGame& game() { return *findOne<TF_TouchGame>(); }
    static const ItemCodes& items() { return game().slots->codes; }
    static int at(Cell cell) { return game().farm.MapData[cell]; }
    static int coins() { return LocalPrefs::GetInt("RododevEvozcoin", 1000); }

    void play(const std::vector<std::string>& rows, int held, int score = 0) {
        // The preview is 7, so 7 is held once the given item has been used.
        TF_GameData::save({farmOf(rows), {held, 7}, score});
        open("TF_MainMenu");
        runSeconds(0.1);
    }
    static void tap(Cell cell, int times = 2) {
        for (int i = 0; i < times; i++) {
            input.feed(FingerDown{1, game().view->onScreen(cell)}, FingerUp{1, game().view->onScreen(cell)});
            // Longer than the 0.2 seconds the cows wait, so they have set off before the next tap.
            runSeconds(0.3, 0.1);
        }
    }
    static void press(const std::string& name) {
        tapOn(*findObject(name));
        runSeconds(0.3, 0.1);
    }
};
}  // namespace

TEST(FarmRules, WhatMergesOnTheSecondCell) {
    // A level scores 100 times its number per item: in the third case three 1s give 300 and a 2,
    // which joins two 2s for 600 more. Corners do not touch, as the fourth shows. Level 10 merges
    // no further, and a wildcard between 1s and 3s sides with the 1s.
    const struct {
        std::vector<std::string> rows;
        int code, result, score;
    } cases[] = {
        {{"..11"}, 1, 2, 300},
        {{"1.", "11"}, 1, 2, 400},
        {{"2.11", "2"}, 1, 3, 900},
        {{"1.2", "..1"}, 1, 0, 0},
        {{"9.9", "XX"}, 9, 10, 2700},
        {{"X.X"}, 10, 0, 0},
        {{"b.b", "mm"}, Code::bucket, Code::reward, 900},
        {{"r.r"}, Code::reward, 0, 0},
        {{"c.c"}, Code::cow, 0, 0},
        {{"3.11", "3"}, Code::wildcard, 2, 300},
        {{"m.m", ".1"}, Code::wildcard, Code::reward, 600},
        {{"1.2"}, Code::wildcard, 0, 0},
    };
    for (auto& [rows, code, result, score] : cases) {
        const Merge merge = farmOf(rows).CheckCombine({1, 0}, code);
        EXPECT_EQ(std::pair(merge.result, merge.score), std::pair(result, score))
            << testing::PrintToString(rows);
    }
}

TEST(FarmRules, TheNextItem) {
    // The first number picks the kind and later ones choose within it: 29 still gives 1, 30 and 49
    // give 2, and 63 gives the wildcard or the bomb by the second number.
    auto drawn = [](std::initializer_list<double> draws) {
        sharedRandom().script(draws);
        return farmOf({"c.c"}).GetRnd();
    };
    EXPECT_EQ((std::vector{drawn({29}), drawn({30}), drawn({49}), drawn({50, 1, 2}), drawn({59, 1, 0}),
                           drawn({60, 5}), drawn({63, 0}), drawn({63, 1}), drawn({64})}),
              (std::vector{1, 2, 2, Code::cow, 1, 5, Code::wildcard, Code::bomb, 1}));
}

TEST(FarmRules, TheRimFollowsTheBeds) {
    const Farm farm = farmOf({"1c", "..", ".1"});
    EXPECT_EQ(farm.borderOf({1, 0}), (std::vector<BorderPiece>{{7, 0}}));
    EXPECT_EQ(farm.borderOf({1, 1}), (std::vector<BorderPiece>{{16, -90}, {111, 0}}));
    EXPECT_EQ(farm.borderOf({2, 1}), (std::vector<BorderPiece>{{111, 90}}));
}

TEST_F(MergingFarm, AGameIsKeptAndADamagedOneIsNot) {
    open("TF_GameMenu");
    tapButton("开始");
    runSeconds(0.3);
    EXPECT_EQ(game().farm.cellsWith(0).size(), 30u);
    EXPECT_TRUE(canRead("1000"));

    play({"2.11", "2"}, 1);
    tap({1, 0}, 1);
    tap({0, 0}, 1);  // drops the selection
    tap({1, 0}, 1);
    EXPECT_EQ(at({1, 0}), 0);
    tap({1, 0}, 1);
    press("Ready0");
    const int second = items().cJewNo;
    press("Ready1");
    open("TF_MainMenu");
    // Cells are stored column by column, six to a column, so {1, 0} comes seventh.
    EXPECT_TRUE(LocalPrefs::GetString("RododevEvozjewMap").starts_with("0_0_0_0_0_0_3_0_"));
    EXPECT_EQ((std::vector{game().cScore, coins(), items().cJewNo, items().ready[0]}),
              (std::vector{900, 1009, 7, second}));

    const std::string rest = Farm().text();
    for (const std::string& damaged : {std::string("1_2_"), "x_" + rest, "102_" + rest}) {
        LocalPrefs::SetString("RododevEvozjewMap", damaged);
        open("TF_MainMenu");
        EXPECT_EQ(std::pair(game().cScore, int(game().farm.cellsWith(0).size())), std::pair(0, 30));
    }
}

TEST_F(MergingFarm, TrappedCowsGiveMilk) {
    play({"ccc.", "234", "....5c", "....6c"}, 1);
    tap({3, 0});
    EXPECT_EQ(at({1, 0}), Code::milk);
    EXPECT_EQ(game().cScore, 300);
    // The cow at {5, 2} can only go up; that frees its cell, and the one at {5, 3} may go there or
    // down.
    EXPECT_EQ(game().farm.cellsWith(Code::cow),
              (std::vector<Cell>{{5, 1}, at({5, 2}) ? Cell{5, 2} : Cell{5, 4}}));

    play({"r"}, Code::wildcard);
    tap({0, 0}, 1);
    // The herd's 300 points had made 1003 coins; the reward adds 2 for its points and 100 of its
    // own.
    EXPECT_EQ(std::pair(game().cScore, coins()), std::pair(200, 1105));
    tap({0, 0});
    EXPECT_EQ(at({0, 0}), 1);
}

TEST_F(MergingFarm, ToolsAreBoughtAndUsed) {
    LocalPrefs::SetInt("RododevEvozcoin", 125);
    play({"5.c"}, 1);
    press("shove");
    EXPECT_TRUE(canRead("铲子") && !canRead("是"));
    tap({0, 5});
    EXPECT_EQ(at({0, 5}), 0);
    press("bomb");
    tapButton("是");
    EXPECT_EQ(coins(), 0);
    press("bomb");
    // A tool is refused on an empty cell and stays in hand, even after two taps.
    tap({1, 1});  // nothing to blast
    EXPECT_EQ(items().cJewNo, Code::bomb);
    tap({2, 0});
    EXPECT_EQ(std::pair(at({2, 0}), items().cJewNo), std::pair(Code::bucket, 7));

    // The last piece goes, and the board is strewn anew.
    play({"5"}, Code::shovel);
    tap({0, 0});
    EXPECT_EQ(std::pair(items().cJewNo, items().cPreviewNo), std::pair(5, 7));
    EXPECT_EQ(game().farm.cellsWith(0).size(), 30u);
}

TEST_F(MergingFarm, OnlyALastCellWithoutAMergeEndsTheGame) {
    const std::vector<std::string> rows{".11234", "456789", "234567", "456789", "234567", "456789"};
    play(rows, 1);
    tap({0, 0});
    // Three 1s became one 2 and freed two cells, so the board is not full.
    EXPECT_FALSE(game().isFail);
    open("TF_GameMenu");
    tapButton("荣誉");
    EXPECT_TRUE(canRead("x1"));

    LocalPrefs::SetInt("RododevEvoznBestScore", 800);
    play(rows, 2, 500);
    // The 2 finds no equal neighbour in the corner, so the last cell fills up without a merge.
    tap({0, 0});
    EXPECT_TRUE(canRead("本场得分：500") && canRead("历史最佳：800"));
    EXPECT_EQ(GameStatic::GameTrainScore, "500");
    EXPECT_EQ(LocalPrefs::GetString("RododevEvozjewMap"), "");
    // The 2 just placed was counted, but the counters go with the game.
    EXPECT_EQ(TF_GameData::made(2), 0);
}

TEST_F(MergingFarm, TheScreenShowsTheBoardThroughAWholeGame) {
    open("TF_MainMenu");
    tapButton("BtnSetting");
    tapButton("继续");
    for (int turn = 0; turn < 500 && !game().isFail; turn++) {
        tap(pick(game().farm.MapData.cells()));
        // With the 0.3 seconds in tap() this outlasts the 0.5 after which floating pieces are
        // destroyed.
        runSeconds(0.4, 0.2);
        if (game().view->marked()) continue;
        // Pieces shown and empty cells must make up the 36 cells, so a piece left over or lost is
        // noticed.
        ASSERT_EQ(game().view->GridJew->childCount() + game().farm.cellsWith(0).size(), 36u) << turn;
    }
    tapButton("再玩一次");
    runSeconds(0.1);
    EXPECT_EQ(game().farm.cellsWith(0).size(), 30u);
}

}  // namespace match::triple_merge
