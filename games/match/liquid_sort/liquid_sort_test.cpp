/*
 * Plays liquid sort through taps on tubes and buttons, and asks the solver whether each level can
 * be won. Tubes are written from bottom to top, so the last number is the colour that pours first.
 * A layer takes half a second to flow, and the waits between the taps are chosen around that.
 */
#include "games/match/liquid_sort/liquid_sort.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/match/pouring/test_levels.h"

namespace match::liquid_sort {

using namespace pouring;

class LiquidSortTest : public GameTest {
protected:
    using Handler = ColorSortPuzzleLevelHandler;
    // currentLevel is static and outlives the scene, so without this the next test would open a
    // level and not the list.
    ~LiquidSortTest() override { Handler::currentLevel = -1; }

    Ref<ColorSortPuzzleGameManager> game() { return findOne<ColorSortPuzzleGameManager>(); }
    // Opens the list, hides it and fills the rack by hand. Level 5 just has to be at least 0, or
    // Play() would leave the game switched off.
    void play(const Tubes& tubes) {
        open("ColorSortPuzzle");
        findOne<Handler>()->MainPanel->object().setOn(false);
        Handler::currentLevel = 5;
        findOne<Handler>()->Play();
        game()->begin(tubes);
        runSeconds(0.05);
    }
    void tap(int tube) { tapOn(game()->tubesInGame[tube]->object()); }
    void pour(int from, int to) {
        tap(from);
        tap(to);
    }
};

TEST_F(LiquidSortTest, EveryLevelCanBeWon) {
    open("ColorSortPuzzle");
    const auto& levels = *findOne<Handler>()->Levels;
    EXPECT_EQ(levels.size(), 120u);
    for (const Tubes& level : levels) EXPECT_TRUE(isGoodLevel(level, PourRule::wholeRun)) << toJson(level);
}

TEST_F(LiquidSortTest, TheLastLevelLeadsToTheFirstWhichIsWonEvenWithinTwoSeconds) {
    open("ColorSortPuzzle", 3, true);
    for (int page = 1; page < 8; page++) tapButton("BtnAfter");
    tapButton("120");
    const std::vector<Pour> way = solve(game()->contents(), PourRule::wholeRun).value();
    for (Pour next : way) {
        ASSERT_FALSE(findObject("Win"));
        pour(next.from, next.to);
        // A run of three layers takes 1.5 seconds to pour.
        runSeconds(1.7);
    }
    EXPECT_FALSE(findObject("Level"));
    tapButton("下一关");
    EXPECT_EQ(Handler::currentLevel, 0);
    // A win is stored under the level after it, and after the last one that is level 0.
    EXPECT_EQ(LocalPrefs::GetInt("ColorSortPuzzleLevels0"), 1);

    pour(0, 1);
    runSeconds(1.5);
    EXPECT_FALSE(findObject("Win"));
    // The pour is over by now, but no level is won in its first two seconds.
    runSeconds(0.5);
    ASSERT_TRUE(findObject("Win"));
    tapButton("BtnHome");
    EXPECT_TRUE(findObject("MainPanel"));
    const Ref<LevelTile> won = findOne<LevelTile>();
    EXPECT_EQ(won->look->up, won->done);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(LiquidSortTest, PoursOnlyWholeRunsAndLosesNothingToQuickTaps) {
    play({{0, 1, 1}, {0, 1}, {0, 0, 1}, {}, {2, 2, 2, 2}});
    const Tubes start = game()->contents();
    pour(0, 2);  // two do not fit
    pour(3, 0);  // nothing to pour
    tap(4);
    // A full tube ignores taps, so it is never lifted.
    EXPECT_FALSE(game()->selectedTube);
    runSeconds(1);
    EXPECT_EQ(game()->contents(), start);

    pour(0, 1);
    const Vec3 way =
        game()->tubesInGame[0]->object().position() - game()->tubesInGame[1]->object().position();
    EXPECT_LT(glm::distance(way, Vec3(2.5, 7, 0)), 0.001);
    // Tube 1 holds three layers and is promised a fourth, so it counts as full.
    pour(2, 1);  // the last room is promised
    // Tube 0 is pouring, and tube 1 is being filled with no tube lifted: both ignore the tap.
    tap(0);
    tap(1);
    EXPECT_FALSE(game()->selectedTube);
    runSeconds(1);
    EXPECT_EQ(game()->contents(), (Tubes{{0}, {0, 1, 1, 1}, {0, 0, 1}, {}, {2, 2, 2, 2}}));

    pour(1, 3);
    pour(2, 3);  // both at once
    findObject("Canvas")->find("Settings")->get<Page>()->open();
    runSeconds(3);
    tapButton("继续");
    runSeconds(1.5);
    EXPECT_EQ(game()->contents(), (Tubes{{0}, {0}, {0, 0}, {1, 1, 1, 1}, {2, 2, 2, 2}}));
    EXPECT_FLOAT_EQ(game()->tubesInGame[3]->object().localScale().x, 1.1f);
    // Three tubes still hold colour without being full.
    EXPECT_FALSE(findObject("Win"));
}

}  // namespace match::liquid_sort
