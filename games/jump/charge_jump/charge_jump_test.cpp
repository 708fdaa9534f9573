#include "games/jump/charge_jump/charge_jump.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::charge_jump {

TEST(ChargeJumpRouteTest, DrumsStandInReachAlongTwoAxesAndTheMiddleDoubles) {
    Route route;
    std::set<float> ways;
    for (int i = 0; i < 300; i++) {
        const Stop to = route.stop(i + 1), from = route.stop(i);
        const Vec2 step = to.place - from.place;
        ways.insert(from.way.x);
        EXPECT_EQ(std::min(step.x, step.y), 0);
        EXPECT_GE(glm::length(step), 1.1f - 1e-3f);
        EXPECT_LE(glm::length(step), 2 + 1e-3f);
        EXPECT_TRUE(to.width >= 0.5f && to.width <= 1);
    }
    EXPECT_EQ(ways, (std::set<float>{0, 1}));

    int last = 1, sum = 0;
    for (float offCentre : {0.0f, 0.09f, 0.05f, 0.1f}) sum += last = rewardFor(offCentre, last);
    EXPECT_EQ(sum, 2 + 4 + 8 + 1);
    for (int i = 0; i < 100; i++) last = rewardFor(0, last);
    EXPECT_GT(last, 0);
}

class ChargeJumpTest : public GameTest {
protected:
    static constexpr Vec2 anywhere{960, 300};
    Ref<ChargeJumpPlayer> game() { return findOne<ChargeJumpPlayer>(); }
    std::string score() { return shell()->score->text; }

    void start(const std::string& scene = "ChargeJump") {
        open(scene);
        waitUntil([&] { return game()->ready(); });
    }
    void leap(double seconds) {
        holdAt(anywhere, seconds);
        waitUntil([&] { return game()->ready() || !shell()->running(); });
    }
};

TEST_F(ChargeJumpTest, WhoeverPressesAsLongAsTheGapIsWideGoesOnAndOnUntilAMiss) {
    start();
    for (int drum = 1; drum <= 40; drum++) {
        const int before = std::stoi(score());
        leap(game()->neededCharge() + randomFloat(-0.04f, 0.04f));  // a trembling hand
        ASSERT_TRUE(shell()->running()) << "at drum " << drum;
        ASSERT_GT(std::stoi(score()), before);
    }
    const std::string reached = score();
    leap(2.5);
    EXPECT_FALSE(shell()->running());
    runSeconds(1.5);
    EXPECT_EQ(GameStatic::GameTrainScore, reached);
    EXPECT_EQ(std::to_string(LocalPrefs::GetInt("ChargeJumpHistory")), reached);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + reached);
}

TEST_F(ChargeJumpTest, WhoeverHopsTooShortGoesOnFromThere) {
    start();
    const float place = game()->object().position().x, needed = game()->neededCharge();
    leap(0.08);
    runSeconds(0.5);
    EXPECT_GT(game()->object().position().x, place + 0.2f);
    EXPECT_LT(game()->neededCharge(), needed - 0.05f);
    EXPECT_EQ(score(), "0");
    leap(game()->neededCharge());
    EXPECT_NE(score(), "0");
}

TEST_F(ChargeJumpTest, APressThatBeginsInTheAirChargesFromTheLandingOn) {
    start();
    holdAt(anywhere, game()->neededCharge());
    input.feed(FingerDown{1, anywhere});
    waitUntil([&] { return game()->ready(); });
    runSeconds(0.1);
    EXPECT_LT(std::stof(game()->TextGameTanLi->text), 0.6);
    letGo();
    waitUntil([&] { return game()->ready(); });
    EXPECT_TRUE(shell()->running());
}

TEST_F(ChargeJumpTest, TheSettingsTakeTheFingerAndNoLeapFollows) {
    start();
    feed(FingerDown{1, anywhere}, 0.5);
    shell()->openSettings();
    runSeconds(0.2);
    feed(FingerUp{1, anywhere}, 0.2);
    tapButton("继续");
    runSeconds(0.5);
    EXPECT_TRUE(game()->ready());
    EXPECT_NEAR(game()->Body->localScale().y, 0.1, 1e-4);
    leap(game()->neededCharge());
    EXPECT_NE(score(), "0");
}

TEST_F(ChargeJumpTest, HeadsetPlaysByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("ChargeJumpVR", 3, true);
    waitUntil([&] { return game()->ready(); });
    feed(PadPressed{PadButton::south}, game()->neededCharge());
    feed(PadReleased{PadButton::south});
    waitUntil([&] { return game()->ready(); });
    EXPECT_NE(score(), "0");
    feed(PadPressed{PadButton::south}, 3);
    feed(PadReleased{PadButton::south});
    waitUntil([&] { return !shell()->running(); });
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(score(), "0");
}

}  // namespace jump::charge_jump
