/*
 * Plays the game in its scenes with a simulated finger and checks the limits of aiming, the course
 * of a volley, the turn in which an unbroken grid ends the game, and the colours of a brick. The
 * fixture looks the game up anew at each call, so its helpers still work after another scene is
 * opened. Tests wait for the bat before they shoot, since it takes no shot while the grid moves.
 */
#include "games/reaction/balls_and_bricks/balls_and_bricks.h"
#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/test_play.h"

namespace reaction::balls_and_bricks {
namespace {

class BallsAndBricksTest : public GameTest {
protected:
    BallsGameManager& game() { return *findOne<BallsGameManager>(); }
    BallsPlayer& bat() { return *game().player; }
    float batX() { return bat().object().position().x; }
    void waitForAim() {
        // Also stops when the game is over, as the bat then gets no further turn; a caller that
        // needs a live game checks running() itself.
        waitUntil([&] { return !shell()->running() || bat().waitsForAim(); });
    }
    // The ball flies along `pull`, the finger the other way.
    void shoot(Vec2 pull) {
        trace({pointOnScreen(Vec2(0)), pointOnScreen(-pull)});
        letGo();
    }
    std::vector<Ref<BallsCell>> bricks() { return findAll<BallsCell>(); }
    std::vector<Ref<BallsBall>> flying() {
        std::vector<Ref<BallsBall>> balls = findAll<BallsBall>();
        std::erase_if(balls, [](auto& ball) { return !ball->flies(); });
        return balls;
    }
};

TEST_F(BallsAndBricksTest, OnlyARealPullUpwardFires) {
    const auto along = [](float angle, float length) {
        // Angles count from straight up, and to the right if positive: 90 would give (1, 0).
        return Vec2(std::sin(radians(angle)), std::cos(radians(angle))) * length;
    };
    struct Case {
        float angle, length;
        bool fires;
    };
    // The limits are a pull of 0.4 and, with an offsetRotation of 10, 80 degrees to either side. A
    // new game has one ball, so `fires` is also the number in flight.
    for (auto [angle, length, fires] : {Case{0, 0, false},
                                        {0, 0.35f, false},
                                        {0, 0.45f, true},
                                        {79.5f, 2, true},
                                        {-79.5f, 2, true},
                                        {81, 2, false},
                                        {180, 2, false}}) {
        open("BallBounce");
        waitForAim();
        shoot(along(angle, length));
        EXPECT_EQ(flying().size(), size_t(fires)) << angle << " degrees, " << length;
        EXPECT_EQ(bat().waitsForAim(), !fires);
    }
}

TEST_F(BallsAndBricksTest, AVolleyEndsWithItsLastBallAndTheNextStartsWhereTheFirstCameBack) {
    open("BallBounce");
    waitForAim();
    // With the one from the start this makes four. Bricks and rings go, so that nothing but walls
    // turns the balls and no ring adds a fifth.
    for (int i = 0; i < 3; i++) bat().AddBall();
    for (auto& brick : bricks()) destroy(brick->object());
    for (auto& ring : findAll<BallsAddBall>()) destroy(ring->object());
    runSeconds(0.1);
    shoot({1, 4});
    EXPECT_EQ(bat().nRemainingBalls->text, "x3");
    // Balls leave at 0, 0.25 and 0.5 s, so three are gone by then and one is left.
    runSeconds(0.5);
    EXPECT_EQ(bat().nRemainingBalls->text, "x1");
    EXPECT_EQ(flying().size(), 3u);
    // The first ball is back and has brought the bat along while three still fly; the turn must
    // not end yet.
    waitUntil([&] { return bat().spriteRenderer->on() && flying().size() == 3; });
    EXPECT_GT(batX(), 2);
    EXPECT_EQ(game().turn(), 1);
    const float x = batX();
    waitUntil([&] { return game().turn() == 2; });
    EXPECT_TRUE(flying().empty());
    waitForAim();
    EXPECT_EQ(batX(), x);
    EXPECT_EQ(bat().nRemainingBalls->text, "x4");
}

TEST_F(BallsAndBricksTest, ABrickThatNobodyBreaksEndsItInTurnEight) {
    for (const char* scene : {"BallBounce", "FuseBallBounce"}) {
        open(scene);
        for (int turn = 1; turn < 8; turn++) {
            waitForAim();
            ASSERT_TRUE(shell()->running());
            EXPECT_EQ(game().turn(), turn);
            for (auto& brick : bricks()) {
                if (turn == 1) EXPECT_EQ(brick->Count(), 1);
                // Too many hits to break it, so the oldest brick sinks a row each turn until turn
                // 8 finds it too low.
                brick->SetCount(1000);
            }
            shoot({0.1f, 2});
            if (turn == 7 && behindGlasses()) EXPECT_TRUE(eyesApart());
        }
        waitForAim();
        EXPECT_FALSE(shell()->running());
        runSeconds(1.5);
        EXPECT_EQ(shell()->overScore->text, "8");
        EXPECT_EQ(shell()->overBest->text, "历史最佳：8");
        EXPECT_EQ(LocalPrefs::GetInt("BallBounceHistory"), 8);  // of both sets
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(BallsAndBricksTest, ABricksColourFollowsFromItsNumber) {
    open("BallBounce");
    waitForAim();
    BallsCell& brick = *bricks().front();
    const Color a = Color::red, b = Color::green, c = Color::blue;
    brick.SetColors({a, b, c}, 10);
    EXPECT_EQ(brick.GetColorFromCount(5), mix(a, b, 0.5f));
    EXPECT_EQ(brick.GetColorFromCount(10), c);
    EXPECT_EQ(brick.GetColorFromCount(25), c);
}

}  // namespace
}  // namespace reaction::balls_and_bricks
