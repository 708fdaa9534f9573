/*
 * Plays the game through taps and gamepad buttons, and reads the outcome from score, shell and
 * stored settings. The tests open a scene, wait until play has begun and let 0.6 seconds pass
 * before the first jump. nextIsRight() tells them the way, so that no path has to be known
 * beforehand.
 */
#include "games/action/path_god/path_god.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::path_god {
namespace {

class PathGodTest : public GameTest {
protected:
    PathGod_GameManager& game() { return *findOne<PathGod_GameManager>(); }
    void start() {
        open("PathGod");
        waitForPlay();
        runSeconds(0.6);
    }
    void jump(bool right) { tapAt({right ? 1600 : 320, 500}); }
    // Always the right way, so many seconds apart.
    void climb(int to, double pause) {
        // Ends early when the game is over, so a pause that is too long shows as a low score
        // instead of a hang.
        while (shell()->running() && game().score() < to) {
            jump(game().nextIsRight());
            runSeconds(pause);
        }
    }
};

TEST_F(PathGodTest, WhoeverJumpsTheRightWayClimbsOnWhileTheStonesHold) {
    // At 2.5 seconds a jump, the game is over after 2 to 4 points. This case stands last because
    // the checks below wait for a game that has ended.
    for (auto [pause, least, most] : {std::tuple(0.5, 80, 80), {0.9, 80, 80}, {2.5, 2, 4}}) {
        start();
        climb(80, pause);
        EXPECT_GE(game().score(), least) << pause;
        EXPECT_LE(game().score(), most) << pause;
    }
    waitUntil([&] { return !shell()->running(); });
    runSeconds(2);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    EXPECT_EQ(shell()->overScore->text, "本场得分：" + toText(game().score()));
    EXPECT_EQ(GameStatic::GameTrainScore, toText(game().score()));
    EXPECT_EQ(game().fallTime(), 6);
}

TEST_F(PathGodTest, NothingCrumblesBeforeTheFirstJumpAndAWrongOneEndsTheGame) {
    start();
    runSeconds(15);
    EXPECT_TRUE(shell()->running());
    // The first step leads left here, so a jump to the right scores nothing.
    jump(true);
    runSeconds(0.6);
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(game().score(), 0);
}

TEST_F(PathGodTest, TheHeadsetIsPlayedByGamepadAndTheFigureIsKept) {
    open("PathGod", 3, true);
    for (int i = 0; i < 3; i++) tapButton("Next");
    EXPECT_EQ(LocalPrefs::GetInt("PathGodSkinsDropdown"), 3);
    GameStatic::InputModel = InputModel::Gamepad;
    open("PathGodVR");
    waitForPlay();
    runSeconds(0.6);
    tapPad(game().nextIsRight() ? PadButton::right : PadButton::left);
    waitUntil([&] { return game().score() == 1; });
}

}  // namespace
}  // namespace action::path_god
