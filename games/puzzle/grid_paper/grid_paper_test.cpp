/*
 * Checks the drawing rules on a bare Paper, then plays whole scenes through taps, swipes and
 * simulated time. The fixture's helpers wait long enough for the delays of the screens, so a test
 * can look at the result right after them. The ways are strings of keypad digits, as in the level
 * data.
 */
#include "games/puzzle/grid_paper/grid_paper.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace puzzle::grid_paper {
namespace {

TEST(GridPaperRules, OnlyTheFigureItselfWins) {
    const DLPLevelData square{.width = 3, .height = 3, .way = "8624"};
    // In 86264 the last 4 runs back over the second 6 and erases it, which leaves three strokes of
    // four. One more 4 closes the square.
    for (auto [way, wins] : {std::pair{"6842", true},  // the other way round
                             {"42186241", true},       // beyond the edge nothing happens
                             {"86248", false},         // over it again erases
                             {"86264", false},
                             {"862644", true},  // a stray stroke is taken back
                             {"86249", false}}) {
        Paper paper(square);
        for (char digit : std::string(way)) paper.move(keypadStep(digit));
        EXPECT_EQ(paper.IsLevelComplete(), wins) << way;
    }
}

class GridPaper : public GameTest {
protected:
    Ref<DLPGameManager> game() { return findOne<DLPGameManager>(); }
    Ref<DLPUIManager> screens() { return findOne<DLPUIManager>(); }
    void choose(const std::string& level) {
        tapButton(level);
        // Longer than the 0.05 seconds between a tap on a level and its start.
        runSeconds(0.2);
    }
    static void swipe(const std::string& way, float length = 120) {
        for (char digit : way) {
            const Cell step = keypadStep(digit);
            swipeFrom({1200, 500}, length * Vec2(step.x, step.y));
        }
    }
    void solve() {
        swipe(game()->leveldataArray->at(DLPGameUtil::currentLevel).way);
        // Outlasts the 1.2 seconds for which the finished figure is shown before the win page.
        runSeconds(1.5);
    }
};

TEST_F(GridPaper, EveryFigureIsDrawnInOneGo) {
    const auto levels = loadData<std::vector<DLPLevelData>>("grid_paper/levels.data");
    // Without this an empty list would pass the loop below untested.
    EXPECT_GE(levels->size(), 60u);
    for (const DLPLevelData& level : *levels) {
        Paper paper(level);
        for (char digit : level.way)
            ASSERT_EQ(paper.move(keypadStep(digit)), Paper::Move::drawn) << level.way;
        EXPECT_TRUE(paper.IsLevelComplete()) << level.way;
    }
}

TEST_F(GridPaper, AWinOpensTheNextLevel) {
    open("GridPaper");
    EXPECT_FALSE(findControl("2"));
    choose("1");
    // 15 pixels stay under the threshold of 24, so no stroke may come of it.
    swipe("8", 15);  // a wobbly tap
    EXPECT_TRUE(game()->paper().drawn().empty());
    // The way back also returns the brush to its start, from where solve() has to draw.
    swipe("91");  // a stray stroke and back
    EXPECT_TRUE(game()->paper().drawn().empty());
    solve();
    // Levels count from 0 here, so 1 stands for the second.
    EXPECT_EQ(LocalPrefs::GetInt("DLP_maxUnlockedLevel"), 1);
    choose("下一关");
    EXPECT_EQ(screens()->LevelText->text, "第2关");
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
}

TEST_F(GridPaper, PagesAndLevelsWrapRound) {
    // The last of 120 levels, counted from 0; after it (119 + 1) % 120 leads back to 0.
    LocalPrefs::SetInt("DLP_maxUnlockedLevel", 119);
    open("GridPaper");
    tapButton("BtnBefore");
    choose("120");
    solve();
    choose("下一关");
    EXPECT_EQ(screens()->LevelText->text, "第1关");
}

TEST_F(GridPaper, TheClockStandsInAPauseAndThenRunsOut) {
    open("GridPaper");
    choose("1");
    tapButton("BtnSetting");
    swipe("8");
    // More than the whole time limit, so a clock that ran on would have failed the level.
    runSeconds(60);
    // The moment played before the pause does not show, as the clock rounds up.
    EXPECT_EQ(screens()->TimeText->text, "50");
    tapButton("继续");
    runSeconds(50);
    EXPECT_TRUE(screens()->FailPanel->on());
    swipe("8");
    EXPECT_TRUE(game()->paper().drawn().empty());

    choose("再玩一次");
    solve();
    EXPECT_TRUE(screens()->WinPanel->on());
}

TEST_F(GridPaper, ACourseThatEndsWithinALevelLeavesTheNextOneSound) {
    open("GridPaper");
    choose("1");
    // The status is static and still says Playing. Unless the chooser resets it, the new clock,
    // standing at 0, would fail the level at once.
    open("GridPaper");
    runSeconds(1);
    EXPECT_TRUE(screens()->MainPanel->on());
    EXPECT_FALSE(screens()->FailPanel->on());
}

}  // namespace
}  // namespace puzzle::grid_paper
