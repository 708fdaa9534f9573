#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/match/pouring/test_levels.h"
#include "games/match/water_sort/screens.h"

namespace match::water_sort {

using namespace pouring;

class WaterSortTest : public GameTest {
protected:
    static constexpr double longestPour = 2.3;

    ~WaterSortTest() override { WSPGameManager::LoadGameData = {}; }

    Ref<WSPLevelManager> board() { return findOne<WSPLevelManager>(); }
    void play(WSPGameMode mode, WSPLevel level) {
        WSPGameManager::LoadGameData = {mode, std::move(level)};
        open("WaterSortPuzzleGame");
    }
    void tap(int holder) { tapOn(board()->holders[holder]->object()); }
    void win() {
        const std::vector<Pour> way = solve(board()->contents(), PourRule::asMuchAsFits).value();
        for (Pour pour : way) {
            tap(pour.from);
            tap(pour.to);
            runSeconds(longestPour);
        }
        ASSERT_TRUE(findObject("Solved"));
    }
};

TEST_F(WaterSortTest, EveryLevelCanBeWon) {
    for (WSPGameMode mode : {WSPGameMode::Easy, WSPGameMode::Normal, WSPGameMode::Hard}) {
        int no = 0;
        for (const WSPLevel& level : WSPResourceManager::GetLevels(mode)) {
            EXPECT_EQ(level.no, ++no);
            EXPECT_TRUE(isGoodLevel(level.tubes(), PourRule::asMuchAsFits)) << no;
        }
        EXPECT_EQ(no, 90);
        EXPECT_TRUE(WSPResourceManager::GetLevel(mode, no + 1).map.empty());
    }
}

TEST_F(WaterSortTest, HoldersStandInOneRowOrTwo) {
    for (auto [count, width] : {std::pair{3, 4}, {5, 5}, {6, 6}, {7, 5}, {9, 6}})
        EXPECT_EQ(PositionsForHolders(count, 1, 1).expectWidth, width);
    EXPECT_EQ(PositionsForHolders(5, 1, 1).positions[0], Vec2(-2, -1));
    const std::vector<Vec2> upright = PositionsForHolders(8, 1, 1080 / 1920.0f).positions;
    EXPECT_LT(glm::distance(upright[0], Vec2(-1.5, 0.481)), 0.001);
    EXPECT_LT(glm::distance(upright[7], Vec2(1.5, -2.481)), 0.001);
}

TEST_F(WaterSortTest, TheCoursesModeIsPlayedFromTheMenuAndRemembered) {
    open("WaterSortPuzzle", 1, true);
    EXPECT_EQ(textAt("Badge"), "第二级");
    tapButton("开始");
    tapButton("1");
    ASSERT_TRUE(board());
    EXPECT_TRUE(findObject("Tutorial"));
    win();
    EXPECT_EQ(LocalPrefs::GetInt("Normal_Level_Complete0"), 1);
    tapButton("下一关");
    EXPECT_EQ(textAt("Play/Level"), " 关卡\n 2");
    EXPECT_FALSE(findObject("Tutorial"));
    tapButton("BtnMenu");
    tapButton("开始");
    const auto tiles = findAll<LevelTile>();
    EXPECT_TRUE(tiles[0]->stars->on());
    EXPECT_FALSE(tiles[1]->stars->on());
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(WaterSortTest, WithoutACoursesModeTheChildChoosesAndTheLastLevelLeadsToTheMenu) {
    open("WaterSortPuzzle", 3, true);
    EXPECT_FALSE(findObject("Badge"));
    tapButton("开始");
    tapButton("困难");
    for (int page = 1; page < 6; page++) tapButton("BtnAfter");
    tapButton("90");
    ASSERT_EQ(board()->holders.size(), 6u);
    win();
    EXPECT_EQ(LocalPrefs::GetInt("Hard_Level_Complete89"), 1);
    tapButton("下一关");
    EXPECT_EQ(sceneName(), "WaterSortPuzzle");
}

TEST_F(WaterSortTest, PoursWhatFitsAndTakesItBack) {
    play(WSPGameMode::Easy, {2, {{{1, 0, 0}}, {{1, 1, 0}}, {{0, 1}}, {}}});
    const Tubes start = board()->contents();
    const auto& holders = board()->holders;
    tap(3);
    EXPECT_FALSE(holders[3]->IsPending);
    tap(2);
    tap(0);  // another colour: the choice moves on
    runSeconds(0.2);
    EXPECT_FALSE(holders[2]->IsPending);
    EXPECT_NEAR(holders[0]->object().position().y - holders[0]->OriginalPoint.y, 0.5, 1e-4);

    tap(1);
    runSeconds(1);
    EXPECT_NEAR(holders[0]->object().angles().z, 360 - 82, 0.01);
    EXPECT_LT(
        glm::distance(holders[0]->rightSideDeliverPoint->position(), holders[1]->object().toWorld({0, 5, 0})),
        0.001);
    EXPECT_FLOAT_EQ(holders[0]->audio->volume, 0.2f);
    runSeconds(0.5);
    tap(2);
    tapOn(*findObject("BtnUndo"));
    runSeconds(1);
    EXPECT_FALSE(holders[2]->IsPending);
    EXPECT_EQ(board()->contents(), (Tubes{{1, 0}, {1, 1, 0, 0}, {0, 1}, {}}));
    EXPECT_EQ(flat(holders[0]->object().position()), holders[0]->OriginalPoint);

    tap(2);
    tapButton("BtnUndo");
    EXPECT_EQ(board()->contents(), start);
    EXPECT_EQ(holders[0]->glass->layers.back().units, 2);
    EXPECT_FALSE(holders[2]->IsPending || board()->HaveUndo());

    tap(0);
    tap(3);
    runSeconds(1);
    tapButton("BtnRestart");
    EXPECT_EQ(board()->contents(), start);
}

}  // namespace match::water_sort
