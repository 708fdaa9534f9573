#include "games/action/basketball/basketball.h"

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
    // Off by so many degrees; then it waits for what becomes of it.
    void toss(float off, double then = 2.8) {
        waitUntil([&] { return game().waiting() || !shell()->running(); });
        runSeconds(0.3);
        if (!shell()->running()) return;
        const Vec2 ball = game().waiting()->position(), ideal = game().idealDirection();
        const float angle = std::atan2(ideal.y, ideal.x) + glm::radians(off);
        carry(pointOnScreen(ball), {pointOnScreen(ball + Vec2(std::cos(angle), std::sin(angle)) * 0.8f),
                                    pointOnScreen(ball + Vec2(std::cos(angle), std::sin(angle)) * 1.6f)});
        letGo(then);
    }
};

// The next ball is thrown while the last one is still in the air, and the basket sets out meanwhile.
TEST_F(BasketballTest, EachModeIsPlayedByAimingAndEndsInItsOwnWay) {
    for (auto [mode, error, least, most, ends] : {std::tuple(2, 3.0f, 100, 400, true),
                                                  {0, 60.0f, 2, 200, true},
                                                  {0, 3.0f, 500, 2000, false},
                                                  {1, 3.0f, 500, 6000, false}}) {
        start(mode);
        for (int i = 0; i < 40 && shell()->running(); i++) toss(randomFloat(-error, error), 0.8);
        EXPECT_GE(game().points(), least) << mode;
        EXPECT_LE(game().points(), most) << mode;
        EXPECT_EQ(shell()->running(), !ends) << mode;
        EXPECT_EQ(GameStatic::GameTrainScore,
                  toText(game().points()));  // also of a game that outlasts its course
        if (ends) EXPECT_GE(LocalPrefs::GetInt("HappyBasketballHistory"), game().points());
    }
    EXPECT_GE(LocalPrefs::GetInt("HappyBasketballModeDual"), 100);
}

TEST_F(BasketballTest, CleanOnesCountMoreAndMoreAndAMissCostsNothingAtFirst) {
    start(0);
    toss(-60);
    EXPECT_TRUE(shell()->running());
    EXPECT_EQ(game().points(), 0);
    for (int sum : {2, 6, 12}) {
        toss(0);
        EXPECT_EQ(game().points(), sum);
    }
    toss(0, 0.5);
    shell()->openSettings();  // hold the ball in the air
    runSeconds(5);
    shell()->settings->get<Page>()->close();
    runSeconds(2.5);
    EXPECT_EQ(game().points(), 20);
    const Vec2 ball = pointOnScreen(Vec2(game().waiting()->position()));
    holdAt(ball, 0.5);  // a tap throws nothing
    EXPECT_TRUE(game().waiting());
    toss(game().waiting()->position().x > 0 ? -60 : 60);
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
    EXPECT_EQ(after(3, 9), Vec2(0));
    EXPECT_NEAR(after(1, 10).x, 1, 0.05f);
    EXPECT_NEAR(after(1.5f, 10).x, 2, 0.05f);
    EXPECT_NEAR(after(2, 10).y, 1, 0.05f);
    EXPECT_NEAR(after(3, 10).y, 0, 0.05f);
    EXPECT_NEAR(basket->Ease(0.25f), 0.25f, 1e-5);
    basket->easeAmount = 1;
    EXPECT_NEAR(basket->Ease(0.25f), 0.1f, 1e-5);
    endWorld();
}

}  // namespace
}  // namespace action::basketball
