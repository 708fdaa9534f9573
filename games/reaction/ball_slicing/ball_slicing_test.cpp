/*
 * Plays the game's scenes with a simulated finger and checks scores, endings, salvos and the ways
 * of cutting. Tests of the game itself start through play(), which sets the mode before the scene
 * opens because begin() reads it; the menu test lets a button choose instead. Where a test needs a
 * ball or bomb in a known place, put() takes one from the scene's own pools and holds it still for
 * the finger.
 */
#include "games/reaction/ball_slicing/ball_slicing.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/reaction/slicing/test_slicer.h"

namespace reaction::ball_slicing {
namespace {

class BallSlicingTest : public GameTest {
protected:
    // The mode is static and would otherwise carry over into the next test.
    ~BallSlicingTest() override { BallSlicingGameController::GameModes = RegularGameMode; }

    void play(BallSlicingGameModes mode) {
        BallSlicingGameController::GameModes = mode;
        open("BallSlicingMode");
        waitForPlay();
    }
    // A text that is no number gives -1, which no real score can be.
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    // It floats there.
    Object& put(const std::string& pool, Vec3 place) {
        Ref<Object> thing = findObject("Pools/" + pool)
                                ->get<BallSlicingObjectPoolScript>()
                                ->GetPooledObject(place, Quat(1, 0, 0, 0));
        thing->get<Body3D>()->gravity = 0;
        return *thing;
    }
};

TEST_F(BallSlicingTest, WhoeverCutsWellScoresUntilTheThirdBallIsLost) {
    LocalPrefs::SetInt("BallSlicingHighestRegularModeScore", 12);
    LocalPrefs::SetInt("BallSlicingExperience", 100);
    play(RegularGameMode);
    // The hand stops at 20 points, and from then on the balls fall until the lives are used up. A
    // combo can carry the score past 20, so the check below is for at least that many.
    PlayingHand hand({"exact"}, [&] { return shell()->running() && score() < 20; });
    cutAsTheyCome<BallSlicingDestroyBall, BallSlicingDestroyBomb>(hand);
    ASSERT_GE(score(), 20);
    waitUntil([&] { return !shell()->running(); });  // the child has gone away
    runSeconds(2);
    EXPECT_TRUE(isShown("Lost/Third"));
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    // The sign still names the old best of 12, although the new one has been saved by then.
    EXPECT_EQ(shell()->overBest->text, "历史最佳：12");
    EXPECT_EQ(LocalPrefs::GetInt("BallSlicingHighestRegularModeScore"), score());
    EXPECT_EQ(LocalPrefs::GetInt("BallSlicingExperience"), 100 + score());
    EXPECT_EQ(GameStatic::GameTrainScore, shell()->score->text);
}

TEST_F(BallSlicingTest, ABombEndsTheGameAndFlingsBallsAway) {
    play(RegularGameMode);
    // The ball is 12 units from the bomb, well inside its blast, and must be flung outwards from
    // there.
    Object& ball = put("Red", {12, 0, 0});
    put("Bomb", {0, 0, 0});
    tapAt(pointOnScreen(Vec3(0)));
    EXPECT_FALSE(shell()->running());
    runSeconds(0.2);
    EXPECT_GT(ball.position().x, 15);
    tapAt(pointOnScreen(ball.position()));  // nothing counts any more
    runSeconds(2);
    EXPECT_EQ(shell()->overScore->text, "0");
}

TEST_F(BallSlicingTest, AChillGameLastsNinetySecondsAfterItsStart) {
    play(ChillGameMode);
    const double start = sceneTime();
    // That is 3.5 s of waiting and 0.1 s of the clock. The 89.9 s left show as 1:29 because
    // fractions are cut off.
    runSeconds(3.6);
    EXPECT_EQ(shell()->time->text, "1:29");
    runSeconds(88);
    waitUntil([&] { return !shell()->running(); });
    // The wait of 3.5 s and the 90 s of play.
    EXPECT_NEAR(sceneTime() - start, 93.5, 0.1);
    EXPECT_FALSE(isShown("Lost/First"));
    runSeconds(1.2);
    goOn("再玩一次");
    EXPECT_EQ(shell()->time->text, "1:30");
    goOn("BtnSetting");
    goOn("BtnHome");
    EXPECT_EQ(sceneName(), "BallSlicing");
}

TEST_F(BallSlicingTest, OneTouchCutsNeighboursAndManyInASecondCountMore) {
    play(RegularGameMode);
    runSeconds(0.9);  // a new second has just begun at the next cut
    runSeconds(0.15);
    // The balls at -20 and -17 are 3 units apart, within the blade's reach of 4 for neighbours, so
    // four taps cut five balls. The last three are the third to fifth of the window and bring 3
    // points each.
    for (float x : {-20.0f, -17.0f, 0.0f, 12.0f, 24.0f}) put("Blue", {x, 5, 0});
    for (float x : {-20.0f, 0.0f, 12.0f, 24.0f}) tapAt(pointOnScreen(Vec3(x, 5, 0)));
    EXPECT_EQ(score(), 1 + 1 + 3 + 3 + 3);
    EXPECT_EQ(textAt("Play/Board/Combo/Number"), "×5");
}

TEST_F(BallSlicingTest, TheStrokeSaysHowABallIsCut) {
    play(RegularGameMode);
    const auto cutBy = [&](Vec2 way) {
        // The way of cutting is read while the finger is still down, from the stroke it has just
        // made.
        carry({960, 540}, {Vec2(960, 540) + way});
        const int cut = BallSlicingOSGTouchSlicer::currentSlicer->SpawnProperBallDebris();
        letGo();
        return cut;
    };
    // Opposite strokes give the same cut, since only the line matters. A touch without any
    // movement counts as upright.
    const std::pair<Vec2, int> strokes[] = {{{0, 200}, 0},    {{0, -200}, 0},   {{200, 0}, 1},
                                            {{-200, 0}, 1},   {{150, 150}, 2},  {{-150, -150}, 2},
                                            {{150, -150}, 3}, {{-150, 150}, 3}, {{0, 0}, 0}};
    for (auto [way, cut] : strokes) EXPECT_EQ(cutBy(way), cut) << way.x << " " << way.y;
}

TEST_F(BallSlicingTest, AQuickStrokeMissesNothingInItsWay) {
    play(RegularGameMode);
    put("Red", {0, 5, 0});
    const Vec2 place = pointOnScreen(Vec3(0, 5, 0));
    // The finger jumps 1000 pixels and is never seen at the ball itself, so the blade has to test
    // the whole way between the two places.
    carry(place - Vec2(500, 0), {place + Vec2(500, 0)});  // in a single frame
    letGo();
    EXPECT_EQ(score(), 1);
}

TEST_F(BallSlicingTest, SalvosGrowAndFallBack) {
    play(RegularGameMode);
    runSeconds(1.5);  // the tins have come up
    BallSlicingLauncherController& launchers = *findOne<BallSlicingLauncherController>();
    // Without waits each call below throws a salvo; started() copies the zero into the running
    // countdown.
    launchers.timeBetweenLaunches = launchers.maxWaitTime = 0;
    launchers.started();
    launchers.maximumSimultaneousBallLaunches = 5;
    launchers.resetBallLauncherAmount = 2;
    launchers.chillModeExtraBalls = 1;
    for (auto [chill, next] : {std::pair(false, 2), {true, 3}}) {
        // One more makes 5, the maximum, so the amount falls back to 2, or to 2 + 1 in a chill
        // game. The salvos thrown are 4 and 4 + 1 balls.
        launchers.bottomLauncherSalvoAmount = 4;
        if (!chill) sharedRandom().script({0});  // a salvo without bombs
        launchers.ReduceLaunchTimersAndLaunchObjects(chill, 60);
        EXPECT_EQ(launchers.bottomLauncherSalvoAmount, next);
    }
    // Kind 2 throws 2 + 1 balls and 2 bombs. The amount then passes its maximum and is drawn
    // again.
    launchers.BombSalvoAmount = launchers.maxBombSalvoAmt = 2;
    sharedRandom().script({2});
    // The countdown is already at zero, so the next call still throws; only after that does the
    // long wait begin.
    launchers.timeBetweenLaunches = 100;  // no more of them
    launchers.ReduceLaunchTimersAndLaunchObjects(false, 60);
    EXPECT_EQ(launchers.BombSalvoAmount, 1);
    runSeconds(0.1);
    EXPECT_EQ(findAll<BallSlicingDestroyBall>().size(), 4u + 5 + 3);
    EXPECT_EQ(findAll<BallSlicingDestroyBomb>().size(), 2u);
}

TEST_F(BallSlicingTest, TheMenuChoosesTheModeAndHasBallsToTry) {
    open("BallSlicing");
    runSeconds(1);
    Object& ball = findOne<BallSlicingDestroyBall>()->object();
    tapAt(placeOnScreen(ball));
    // A ball in the menu stays after the cut, though its halves fly off.
    EXPECT_TRUE(ball.shown());
    EXPECT_FALSE(findAll<Half>().empty());
    goOn("轻松切");
    EXPECT_EQ(sceneName(), "BallSlicingMode");
    EXPECT_EQ(BallSlicingGameController::GameModes, ChillGameMode);
}

}  // namespace
}  // namespace reaction::ball_slicing
