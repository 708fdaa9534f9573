/*
 * Plays whole levels with taps, traced lines and passing time, then reads back the roads, the
 * timer, the shell and the stored values. The tests go from a win and the next visit, through
 * lines that stray or wait, to stars lost with time, roads with a shared start and odd stored
 * values. HomeTest supplies the hand and the clock, and the small helpers here look into the game
 * manager. Roads and shell levels count from 0, stored levels from 1.
 */
#include "engine/ui/parts/stars.h"
#include "engine/ui/text.h"
#include "games/physics_drawing/draw_line_home/test_home.h"

namespace physics_drawing::draw_line_home {
namespace {

// Two roads that cross, and a clock on the first.
const Level cross{
    .starsTimePeriod = 10, .roads = {{{-5, 0}, {5, 0}}, {{0, -3.5f}, {0, 2.3f}}}, .boosters = {{2.5f, 0}}};

class DrawLineHomeTest : public HomeTest {
protected:
    bool isHome(int road) { return game()->allLevelCurves[size_t(road)]->isCompleted; }
    size_t points() { return game()->matchingLine->points.size(); }
    bool waits() { return !game()->previousSelectedCurves.empty(); }
    void draw(std::vector<Vec2> way, float step = 0.1f) {
        traceInWorld(way, step);
        letGo();
    }
    // The fallback of -5 is neither a star count nor a lock flag, so it tells a missing entry from
    // a stored 0.
    int stored(const std::string& key) { return LocalPrefs::GetInt("DrawLineGoHome-Level-" + key, -5); }
};

TEST_F(DrawLineHomeTest, AChildWinsGoesOnAndComesBackTheNextDay) {
    open("DrawLineGoHome", 0, false);  // as after a restart: the menu comes all the same
    tapButton("开始");
    PlayingHand hand({"exact"}, [&] { return shell()->running(); });
    lead(hand, game()->allLevelCurves.front());
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(stored("1-Stars"), 3);
    EXPECT_EQ(stored("2-IsLocked"), 0);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    runSeconds(2);
    tapButton("下一关");
    runSeconds(0.5);
    EXPECT_EQ(shell()->level(), 1);

    // Index 3 is still locked after a single win, so two tiles are open and the start leads to
    // index 1.
    open("DrawLineGoHome", 3, true);
    tapButton("选关");
    EXPECT_EQ(openTiles(), 2);
    tapButton("BtnHome");
    tapButton("开始");
    runSeconds(0.5);
    EXPECT_EQ(shell()->level(), 1);
}

TEST_F(DrawLineHomeTest, TheFingerStaysOnItsRoadAndALongLineWaits) {
    play(cross);
    traceInWorld({{-5, 0}, {0, 0}}, 0.1f);
    // The level is left in mid-line, and letting go afterwards must not leave a line waiting.
    shell()->leave(false);  // with the finger down
    runSeconds(0.1);
    letGo();
    EXPECT_FALSE(waits());

    draw({{-5, 0}, {-4.2f, 0}});
    EXPECT_EQ(points(), 0u) << "a short line goes";

    traceInWorld({{-5, 0}, {0, 0}, {0, 1.2f}}, 0.1f);  // astray at the crossing
    EXPECT_EQ(game()->allLevelCurves[1]->curveLineRenderer->color, Color::red);
    EXPECT_TRUE(game()->selectedCurves.empty());
    letGo();
    ASSERT_TRUE(waits());
    const Vec2 end = game()->matchingLine->points.back();
    // The wrong road stays red for 1 second, which 1.1 outlasts.
    runSeconds(1.1);
    EXPECT_NE(game()->allLevelCurves[1]->curveLineRenderer->color, Color::red);

    // A tap 1.05 before the end must leave the line waiting, while a drawing begun 0.9 before it
    // must carry the line home.
    tapAt(pointOnScreen(end + Vec2(-1.05f, 0)));
    EXPECT_TRUE(waits()) << "beside its end";
    draw({end + Vec2(-0.9f, 0), {5, 0}});
    EXPECT_TRUE(isHome(0));
    EXPECT_FALSE(waits());
    EXPECT_TRUE(shell()->running());

    draw({{0, -3.5f}, {0, -0.1f}});
    ASSERT_TRUE(waits());
    draw({{0, -3.5f}, {0, 2.3f}});
    EXPECT_TRUE(isHome(1)) << "begun anew";
    EXPECT_FALSE(shell()->running());
}

TEST_F(DrawLineHomeTest, TimeTakesTheStarsAndAClockBringsOneBack) {
    play(cross);
    auto stars = [&] { return game()->progress->starsCount; };
    // With a period of 10, 9.8 seconds still earn three stars and read 09, since the fraction is
    // cut off. Three more make 12.8 and leave two.
    runSeconds(9.8 - game()->timer->timeCounter);
    EXPECT_EQ(stars(), 3);
    EXPECT_EQ(textAt("UI/Play/Page/Time"), "09");
    runSeconds(3);
    EXPECT_EQ(stars(), 2);
    traceInWorld({{-5, 0}, {3, 0}}, 0.2f);
    runSeconds(0.1);
    EXPECT_EQ(stars(), 3);
    EXPECT_LT(game()->timer->timeCounter, 6);
    letGo();
    tapButton("BtnSetting");
    runSeconds(60);
    tapButton("继续");
    EXPECT_EQ(stars(), 3) << "the settings hold the clock";
    // At least 2.8 seconds remained after the clock took its 10, so 41 more pass 40, the four
    // periods after which no star is left.
    runSeconds(41);
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(stored("1-Stars"), -5);
    runSeconds(2);
    tapButton("BtnAgain");
    runSeconds(0.5);
    EXPECT_TRUE(shell()->running());
    EXPECT_TRUE(isShown("Level/TimeBooster"));
}

TEST_F(DrawLineHomeTest, BrothersStartTogetherAndHiddenRoadsCount) {
    play({.roads = {{{-5, 0}, {4, 2}}, {{-5, 0}, {4, -3}}}});
    for (auto& curve : game()->allLevelCurves) curve->hideCurveOnComplete = true;
    // This point lies on the second road, 7 of its 9 units along x, so the line stops short of
    // home and waits.
    draw({{-5, 0}, {2, -2.33f}});
    ASSERT_TRUE(waits());
    tapAt(pointOnScreen({-5, 0}));
    EXPECT_FALSE(waits());
    draw({{-5, 0}, {4, 2}});
    EXPECT_TRUE(isHome(0));
    EXPECT_FALSE(isHome(1));
    EXPECT_TRUE(shell()->running());
    draw({{-5, 0}, {4, -3}});
    EXPECT_FALSE(shell()->running());
}

TEST_F(DrawLineHomeTest, OddStoredValuesAreHarmless) {
    const DLGHDataManager data;
    EXPECT_TRUE(data.IsLevelLocked(3));
    EXPECT_FALSE(data.IsLevelLocked(1));
    // Only a stored 1 locks a level, and stars outside 1 to 3 read as 0.
    LocalPrefs::SetInt("DrawLineGoHome-Level-3-IsLocked", 2);
    LocalPrefs::SetInt("DrawLineGoHome-Level-3-Stars", 4);
    EXPECT_FALSE(data.IsLevelLocked(3));
    EXPECT_EQ(data.GetLevelStars(3), 0);
}

}  // namespace
}  // namespace physics_drawing::draw_line_home
