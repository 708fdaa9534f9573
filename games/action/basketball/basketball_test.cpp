/*
 * Plays rounds of the ball game by swipes on the screen and compares points, stored preferences
 * and the ball's velocity with what a player should get. A test starts a mode, then calls toss,
 * which waits for a ball, asks a function for the direction and swipes that way; ahead and atIt
 * supply such functions. The last test needs no round and steps a basket by hand.
 */
#include "games/action/basketball/basketball.h"

#include "engine/base/heading.h"
#include "engine/physics/body.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::basketball {
namespace {

class BasketballTest : public GameTest {
protected:
    BKBGameManager& game() { return *findOne<BKBGameManager>(); }
    void start(int mode) {
        open("HappyBasketball", mode);
        waitForPlay();
    }
    float hoop() { return game().basket().object().position().x; }
    // Waits for a ball, and throws it this way.
    void toss(const std::function<Vec2(Vec2 ball)>& way, double then = 2) {
        // A round that has ended gives no new ball, so the wait also stops when the shell no
        // longer runs.
        waitUntil([&] { return game().waiting() || !shell()->running(); });
        runSeconds(0.3);
        if (!shell()->running()) return;
        // Only the direction of the result counts, since each pull is 1.6 units long. The function
        // may itself let the game run, as ahead does.
        const Vec2 ball = game().waiting()->position(), pull = normalized(way(ball)) * 1.6f;
        swipeFrom(pointOnScreen(ball), pointOnScreen(ball + pull) - pointOnScreen(ball));
        runSeconds(then);
    }
    // Where the hoop will be when the ball comes down, but for so many degrees.
    std::function<Vec2(Vec2)> ahead(float off = 0) {
        return [=, this](Vec2 ball) {
            // Two looks at the hoop, 0.1 seconds apart, give its drift.
            const float before = hoop(), up = game().basket().object().position().y - ball.y;
            runSeconds(0.1);
            // The force acts for one step of 0.02 seconds on mass 1, so 420 gives 8.4 units a
            // second.
            const float speed = game().force * 0.02f, gravity = 9.81f;
            // The later of the two moments at which the ball is at the hoop's height, the one on
            // its way down. With the hoop 2 units up: (8.4 + 5.6) / 9.81, about 1.43 seconds. A
            // hoop higher than about 3.6 units would make the root invalid.
            const float time = (speed + std::sqrt(speed * speed - 2 * gravity * up)) / gravity;
            const float drift = (hoop() - before) / 0.1f;
            return rotated(Vec2((hoop() + drift * time - ball.x) / time, speed), off);
        };
    }
    // As children aim.
    std::function<Vec2(Vec2)> atIt(float off = 0) {
        return
            [=, this](Vec2 ball) { return rotated(Vec2(game().basket().object().position()) - ball, off); };
    }
    static Vec2 rotated(Vec2 way, float degrees) { return wayAt(angleOf(way) + degrees); }
};

// As most children aim; the basket sets out meanwhile.
TEST_F(BasketballTest, WhoeverPullsAtTheHoopScoresInEachMode) {
    // Mode, greatest error of aim in degrees, then the bounds for the median. The last row aims
    // wildly and must stay at 20 or below.
    for (auto [mode, error, least, most] :
         {std::tuple(0, 5.0f, 10, 400), {1, 5.0f, 10, 400}, {2, 5.0f, 20, 200}, {0, 90.0f, 0, 20}}) {
        std::vector<int> points;
        for (int i = 0; i < 7; i++) {
            start(mode);
            while (shell()->running() && game().points() < most) toss(atIt(randomFloat(-error, error)), 1.2);
            points.push_back(game().points());
            EXPECT_EQ(GameStatic::GameTrainScore, toText(game().points()));
            // A round stopped because it reached the upper bound is still running, so its points
            // are not yet expected in the history.
            EXPECT_GE(LocalPrefs::GetInt("HappyBasketballHistory"), shell()->running() ? 0 : game().points());
        }
        // Sorted, the fourth of seven is the median, so up to three freak rounds on either side
        // decide nothing.
        std::ranges::sort(points);
        EXPECT_GE(points[3], least) << mode;
        EXPECT_LE(points[3], most) << mode;
    }
    EXPECT_GE(LocalPrefs::GetInt("HappyBasketballModeDual"), 20);
}

TEST_F(BasketballTest, CleanOnesCountMoreAndMoreAndTheFirstMissEndsIt) {
    start(0);
    // Clean throws in a row add 2, 4 and 6; the fourth, below, adds 8 and makes 20.
    for (int sum : {2, 6, 12}) {
        toss(ahead());
        EXPECT_EQ(game().points(), sum);
    }
    toss(ahead(), 0.5);
    shell()->openSettings();  // hold the ball in the air
    runSeconds(5);
    shell()->settings->get<Page>()->close();
    runSeconds(2);
    EXPECT_EQ(game().points(), 20);
    const Vec2 ball = pointOnScreen(Vec2(game().waiting()->position()));
    holdAt(ball, 0.5);  // a tap throws nothing
    EXPECT_TRUE(game().waiting());

    start(0);
    toss([](Vec2) { return Vec2(-1, 2); }, 4);  // as far to the left as it goes
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(game().points(), 0);
    runSeconds(1);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
}

// Whatever is pulled to the right or down, also down to the left, goes up at 80 degrees.
TEST_F(BasketballTest, EachPullThrowsNearlyStraightUp) {
    for (auto [pull, thrown] :
         {std::pair(-100.0f, 80.0f), {-170, 80}, {30, 80}, {95, 95}, {109, 109}, {150, 100}}) {
        start(0);
        toss([&](Vec2) { return wayAt(pull); }, 0);
        // Gives back what gravity took in 0.04 seconds, about 0.39 units a second, so that the
        // angle is that of the throw itself.
        const Vec2 way = findOne<BKBBall>()->get<Body>()->velocity + Vec2(0, 9.81f * 0.04f);
        EXPECT_NEAR(angleOf(way), thrown, 2) << pull;
    }
}

TEST_F(BasketballTest, TheChallengeClockGoesOnBehindTheSettings) {
    start(2);
    runSeconds(30);  // it waits for the first shot
    // With a timer of 20 seconds, about 16 are gone at the first check and about 23 at the second.
    toss(ahead(), 0.1);
    shell()->openSettings();
    runSeconds(15);
    shell()->settings->get<Page>()->close();
    runSeconds(1);
    EXPECT_TRUE(shell()->running());
    shell()->openSettings();
    runSeconds(6);
    shell()->settings->get<Page>()->close();
    runSeconds(1);
    EXPECT_FALSE(shell()->running());
}

TEST_F(BasketballTest, StarsBuyBalls) {
    open("HappyBasketball", 3, true);
    EXPECT_EQ(LocalPrefs::GetInt("HappyBasketballStars"), 100);
    tapButton("BtnShop");
    runSeconds(0.5);
    game().shop->carousel->set(1);
    runSeconds(1);
    game().shop->buy();
    EXPECT_EQ(LocalPrefs::GetInt("HappyBasketballStars"), 70);
    EXPECT_EQ(LocalPrefs::GetInt("HappyBasketball1"), 1);
    game().shop->choose();
    EXPECT_EQ(LocalPrefs::GetInt("HappyBasketballChoosenBall"), 1);
}

TEST(NormalBasketTest, GoesThereAndBackWithARestAtEachPoint) {
    openScene("  - Hoop: {BKBNormalBasket: {Destination: [[0, 0], [2, 0], [2, 1]], waitTime: 1}}\n");
    auto basket = findOne<BKBNormalBasket>();
    const auto after = [&](float seconds, int points) {
        for (int i = 0; i < int(seconds * 100); i++) basket->move(0.01f, points);
        return Vec2(basket->object().position());
    };
    // Below pointToMove nothing moves, and the rest does not run down either.
    EXPECT_EQ(after(3, 9), Vec2(0));
    EXPECT_NEAR(after(1, 10).x, 1, 0.05f);
    // The first leg takes 2 seconds, so this is half a second into the rest at the second point.
    EXPECT_NEAR(after(1.5f, 10).x, 2, 0.05f);
    EXPECT_NEAR(after(2, 10).y, 1, 0.05f);
    // By now it has come down from the third point, rested, and is on its way back along y = 0.
    EXPECT_NEAR(after(3, 10).y, 0, 0.05f);
    EXPECT_NEAR(basket->Ease(0.25f), 0.25f, 1e-5);
    basket->easeAmount = 1;
    EXPECT_NEAR(basket->Ease(0.25f), 0.1f, 1e-5);
    endWorld();
}

}  // namespace
}  // namespace action::basketball
