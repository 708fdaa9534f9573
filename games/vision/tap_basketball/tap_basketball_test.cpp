/*
 * Plays the basketball game in its scene, with taps timed by where the ball is. The tests cover
 * the bar's length by score, the change of sides after a hit, the way back from a wall and the
 * pause while the settings are open. The fixture starts a game before each test that uses it.
 * Tests that must not score by chance switch the stand off.
 */
#include "games/vision/tap_basketball/tap_basketball.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"
#include "games/vision/simultaneous/play_field.h"

namespace vision::tap_basketball {
namespace {

class TapBasketballTest : public GameTest {
protected:
    TapBasketballTest() {
        open("TapBasketball");
        tapButton("开始");
    }
    Ref<BBasketballManager> game() { return findOne<BBasketballManager>(); }
    Vec3 ball() { return game()->object().position(); }
    void tap() { tapOn(*findObject("Board")); }

    // Keeps the ball above the rim, and lets it drop once it is nearly there.
    void scoreABasket() {
        const int before = game()->Score();
        while (game()->Score() == before && shell()->running()) {
            const Vec3 toHoop = game()->BasketballHoop->position() - ball();
            // Distance still to go towards the hoop; it turns negative once the ball is past it,
            // on either side.
            const float ahead = toHoop.x * game()->MovePos.x;
            // Far off, it taps while the ball is less than 0.7 above the hoop and rises slower
            // than 2. Close by, it taps only when the ball is more than 2 below, and otherwise
            // lets it fall in.
            if (ahead > 0.9f && toHoop.y > -0.7f && game()->get<Body>()->velocity.y < 2) tap();
            else if (ahead <= 0.9f && toHoop.y > 2) tap();
            else runSeconds(0.02);
        }
    }
};

TEST(TapBasketballRules, TheBarShortensDownToOneSecond) {
    // 4 still has the full 20 seconds; 140 would give 20 - 28 = -8 and is held at 1.
    for (auto [score, seconds] : {std::pair{0, 20}, {4, 20}, {10, 18}, {99, 1}, {100, 1}, {140, 1}})
        EXPECT_EQ(barSeconds(score), seconds) << score;
}

TEST_F(TapBasketballTest, BasketsChangeSidesUntilTheBarRunsOut) {
    for (int basket = 1; basket <= 10; basket++) {
        const float side = game()->MovePos.x;
        scoreABasket();
        ASSERT_EQ(game()->Score(), basket);
        // Both taps fall within the one-second cheer, so going through the net again must not
        // score and the bar must stay full.
        for (int i = 0; i < 2; i++) {  // back up through the open net
            runSeconds(0.38);
            tap();
        }
        EXPECT_EQ(game()->Score(), basket);
        EXPECT_EQ(game()->Slider->value, 1);
        // Takes the time past the end of the cheer, when the stand changes sides.
        runSeconds(0.2);
        EXPECT_FLOAT_EQ(game()->BasketballStands->position().x, -side * viewCorner().x);
        if (basket == 6) EXPECT_TRUE(eyesApart());
    }
    game()->BasketballStands->setOn(false);  // no basket by luck
    // At score 10 the bar lasts 18 seconds: at 17.7 the game still runs, at 18.2 it is over.
    runSeconds(17.7);
    EXPECT_TRUE(shell()->running());
    runSeconds(0.5);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：10");
    EXPECT_TRUE(shell()->overPage->shown());
}

TEST_F(TapBasketballTest, ABallThatLeavesComesBackHoweverHighItIsThrown) {
    game()->BasketballStands->setOn(false);
    tap();
    EXPECT_EQ(game()->get<Body>()->velocity.x, -2);
    // Two laps, because the exit out of the wall where the ball came in has to arm the next
    // crossing.
    for (int lap = 0; lap < 2; lap++) {
        // The ball drifts to the left, so a leap of more than 1 to the right means that it has
        // come back at the other wall. The clock's end also stops the loop.
        for (float last = ball().x; ball().x < last + 1 && shell()->running();) {
            last = ball().x;
            tap();
        }
        EXPECT_NEAR(ball().x, viewCorner().x, 0.2);
        EXPECT_NEAR(ball().y, 0, 0.6);
    }

    game()->object().setPosition(Vec2(0));
    runSeconds(0.1);
    game()->get<Body>()->velocity = {5, 0};  // off the hoop, and out on the wrong side
    game()->get<Body>()->spin = -500;
    runSeconds(6);
    EXPECT_LT(std::abs(ball().x), viewCorner().x);
}

TEST_F(TapBasketballTest, TheSettingsStopTheBarAndWithoutABasketItEnds) {
    shell()->openSettings();
    runSeconds(30);
    shell()->settings->setOn(false);
    // The 30 seconds in the settings are longer than a whole bar and must not count: it still runs
    // after 19.5 seconds of play and ends by 20.2.
    runSeconds(19.5);
    EXPECT_TRUE(shell()->running());
    runSeconds(0.7);
    EXPECT_TRUE(shell()->overPage->shown());
}

}  // namespace
}  // namespace vision::tap_basketball
