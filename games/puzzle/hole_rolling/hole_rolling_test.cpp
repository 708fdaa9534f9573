#include "games/puzzle/hole_rolling/displays.h"
#include "games/puzzle/hole_rolling/maze_test.h"

namespace puzzle::hole_rolling {
namespace {
class HoleRolling : public MazeTest {
protected:
    void putBallOn(const char* name) {
        menus()->maze->ball->object().setPosition(menus()->maze->wheel->object().find(name)->position());
    }
    int starsLit() {
        return int(std::ranges::count_if(findOne<FindHoleScoreCounting>()->starFrames,
                                         [](auto& frame) { return frame->on(); }));
    }
};
}  // namespace

TEST_F(HoleRolling, FromTheMenuThroughALevelAndBack) {
    const struct {
        std::string name, menu;
        int openAtFirst, openLater;
    } sets[] = {{"FindHole", "FindHoleMenu", 15, 15},
                {"CrossingHole", "CrossingHole", 1, 2},
                {"RotateHole", "RotateHole", 1, 2}};
    for (const auto& set : sets) {
        SCOPED_TRACE(set.name);
        open(set.menu);
        tapButton("开始");
        EXPECT_EQ(openTiles(), set.openAtFirst);
        tapButton("1");
        ASSERT_EQ(sceneName(), set.name + "Game");
        runSeconds(2);
        PlayingHand hand({.late = 0.1f}, [&] { return !stars(); });
        steer(hand, menus()->set->levels[0]);
        runSeconds(1.1);
        EXPECT_EQ(LocalPrefs::GetInt(set.name + "1Stars"), 3);
        EXPECT_EQ(LocalPrefs::GetInt(set.name + "levelUnlock"), 2);

        tapButton("下一关");
        EXPECT_EQ(menus()->levelText->text, "第2关");
        runSeconds(30.8);
        EXPECT_EQ(menus()->outcome, Outcome::open);
        runSeconds(1.3);
        EXPECT_TRUE(menus()->GameOverMenu->shown());
        tapButton("BtnHome");
        ASSERT_EQ(sceneName(), set.menu);
        tapButton("开始");
        EXPECT_EQ(openTiles(), set.openLater);
    }
}

TEST_F(HoleRolling, StarsGoByTheTimeLeftAtTheDialog) {
    const struct {
        float atHole;
        int stored, lit;
    } runs[] = {{0.5f, 0, 0}, {2.5f, 0, 1}, {9.4f, 2, 3}, {3.5f, 2, 1}, {10.2f, 3, 3}};
    for (const auto& run : runs) {
        SCOPED_TRACE(run.atHole);
        openLevel("RotateHole", 4);
        FindHoleVars::levelTimer = run.atHole;
        putBallOn("Hole");
        runSeconds(4);
        EXPECT_TRUE(menus()->LevelCompletedDialog->shown());
        EXPECT_FALSE(menus()->GameOverMenu->shown());  // also where the time ran out on the way
        EXPECT_EQ(LocalPrefs::GetInt("RotateHole4Stars"), run.stored);
        EXPECT_EQ(starsLit(), run.lit);
        EXPECT_EQ(menus()->levelText->text, "第4关");
        EXPECT_EQ(LocalPrefs::GetInt("RotateHolelevelUnlock"), 5);
    }
    Progress{"RotateHole"}.complete(1, 20);
    EXPECT_EQ(LocalPrefs::GetInt("RotateHolelevelUnlock"), 5);
}

TEST_F(HoleRolling, ObstaclesAndTheEdgeEndTheBallAndTheLastLevelLeadsHome) {
    openLevel("CrossingHole", 60);
    putBallOn("obstacle");
    runSeconds(1.2);
    EXPECT_FALSE(menus()->maze->ball);
    tapButton("再玩一次");
    EXPECT_GT(FindHoleVars::levelTimer, 30);

    menus()->maze->ball->object().setPosition(Vec2(0, -4.7f));
    runSeconds(2);
    tapButton("再玩一次");

    putBallOn("Hole");
    runSeconds(1.2);
    tapButton("下一关");
    EXPECT_EQ(sceneName(), "CrossingHole");
}

TEST_F(HoleRolling, TheMazeFollowsTheFingerFromWhereverItLandsAndRestsInThePause) {
    openLevel("FindHole", 20);
    menus()->maze->ball->object().setOn(false);
    for (auto [from, to, angle] : {std::tuple{0.0f, 90.0f, 90.0f}, {200, 140, 30}, {170, 190, 50}}) {
        input.feed(FingerDown{1, fingerAt(from)});
        runSeconds(0.1);
        input.feed(FingerMoved{1, fingerAt(to)});
        runSeconds(0.1);
        input.feed(FingerUp{1, fingerAt(to)});
        runSeconds(2);
        EXPECT_NEAR(menus()->maze->wheel->bodyAngle(), angle, 0.1);
    }
    tapButton("BtnSetting");
    const float left = FindHoleVars::levelTimer;
    runSeconds(40);
    EXPECT_EQ(FindHoleVars::levelTimer, left);
    tapButton("继续");
    runSeconds(1);
    EXPECT_NEAR(FindHoleVars::levelTimer, left - 1, 0.1);
    EXPECT_TRUE(menus()->PauseButton->shown());
}

}  // namespace puzzle::hole_rolling
