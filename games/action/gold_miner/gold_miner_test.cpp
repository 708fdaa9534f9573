#include "games/action/gold_miner/gold_miner.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace action::gold_miner {
namespace {

class GoldMinerTest : public GameTest {
protected:
    GO_GameMode& game() { return *findOne<GO_GameMode>(); }
    void start(int level) {
        LocalPrefs::SetInt("GoldOreCurrentLevel", level);
        openAgain("GoldMiner", 3);
        waitForPlay();
    }
    // Once the claw points at a thing that is wanted; then it waits for what it brings.
    void fetch(const std::function<bool(const GO_GameMode::Thing&)>& wanted) {
        for (int frame = 0; frame < 1000 && shell()->running(); frame++) {
            const GO_Player& claw = *game().player;
            const int met = firstMet(game().things(), claw.startTrans->position(), claw.direction());
            if (!claw.isFire() && met >= 0 && wanted(game().things()[size_t(met)])) break;
            runFrame(1.0 / 60, false);
        }
        tapAt({960, 300});
        waitUntil([&] { return !shell()->running() || !game().player->isFire(); });
    }
    void fetchStone() {
        fetch([](const auto& thing) { return thing.isStone(); });
    }
    void fetchGood() {
        fetch([](const auto& thing) { return thing.fraction() >= 60; });
    }
    static int stored(const char* key) { return LocalPrefs::GetInt(key); }
};

TEST(Hills, AreWonByAiming) {
    const Swing swing{.wheel = {0, 1.5f}, .rope = 0.95f, .moveSpeed = 4.5f};
    for (Level rules : {Level{60, 250}, Level{44, 950}, Level{44, 1950}}) {
        constexpr int hills = 20, children = 10;
        int aimed = 0;
        for (int i = 0; i < hills; i++) {
            Hill hill{
                .low = {-7.7f, -4.3f}, .high = {7.7f, -0.1f}, .sizes = std::vector(std::size(kinds), 0.45f)};
            hill.deal(rules, swing);
            int sum = 0;
            for (const Buried& thing : hill.things) sum += thing.fraction();
            EXPECT_GE(sum, rules.TargetFraction + 100);
            for (int child = 0; child < children; child++)
                aimed += hill.scoreOf(rules.GameTimes, swing) > rules.TargetFraction;
        }
        EXPECT_GE(float(aimed), 0.4f * hills * children) << rules.TargetFraction;
    }
}

TEST_F(GoldMinerTest, WhoeverAimsWinsAndTheNextLevelIsDue) {
    for (int level : {1, 60, 120}) {
        int won = 0;
        for (int i = 0; i < 6; i++) {
            start(level);
            while (shell()->running()) fetchGood();
            if (game().score() <= game().rules().TargetFraction) continue;
            won++;
            const int final = game().score() + 10 * std::max(int(game().timeLeft()), 0);
            EXPECT_EQ(GameStatic::GameTrainScore, toText(final));
            EXPECT_GE(stored("GO_BestScore"), final);
            EXPECT_EQ(stored("GoldOreCurrentLevel"), level % 120 + 1);
        }
        EXPECT_GE(won, 3) << level;
    }
    EXPECT_EQ(stored("GoldOreLevelManager"), 61);

    LocalPrefs::SetInt("GoldOreCurrentLevel", 7);
    open("GoldMiner", 3, true);  // on the second day
    tapButton("开始");
    waitForPlay();
    EXPECT_EQ(game().TextGameLevel->text, "第7关");
}

TEST_F(GoldMinerTest, TheClawSwingsBelowItsWheelAndArrivesInSlowFramesToo) {
    start(1);
    float least = 1, most = -1;
    for (int i = 0; i < 500; i++) {
        runFrame(1.0 / 60, false);
        const Vec2 way = game().player->direction();
        EXPECT_LT(way.y, 0);
        least = std::min(least, way.x), most = std::max(most, way.x);
    }
    EXPECT_NEAR(least, -std::cos(glm::radians(10.0f)), 0.01f);
    EXPECT_NEAR(most, std::cos(glm::radians(10.0f)), 0.01f);
    for (int i = 0; i < 4; i++) {
        tapAt({960, 300});
        EXPECT_TRUE(game().player->isFire());
        runSeconds(0.3);
        tapAt({960, 300});  // is no shot
        for (int frame = 0; frame < 20 && game().player->isFire(); frame++) runFrame(0.3, false);
        ASSERT_FALSE(game().player->isFire());
    }
}

TEST_F(GoldMinerTest, StonesCostPointsAndABombTakesThemAway) {
    start(100);
    fetchStone();
    EXPECT_LT(game().score(), 0);

    while (game().score() < 500 && shell()->running()) fetchGood();
    ASSERT_TRUE(shell()->running());
    tapButton("BtnBomb");
    const float left = game().timeLeft();
    const Vec2 way = game().player->direction();
    runSeconds(2);
    EXPECT_EQ(game().timeLeft(), left);
    EXPECT_NE(game().player->direction(), way);
    const int before = game().score();
    tapButton("购买");
    EXPECT_EQ(game().score(), before - 500);
    EXPECT_EQ(stored("GO_ButBuyBombYes"), 1);

    game().OpenBuyBombLight(0);  // there is nothing to blow up
    EXPECT_EQ(stored("GO_ButBuyBombYes"), 1);
    runSeconds(0.5);
    const size_t things = game().things().size();
    tapAt({960, 300});
    waitUntil([&] { return game().things().size() < things; });
    game().OpenBuyBombLight(0);
    EXPECT_EQ(stored("GO_ButBuyBombYes"), 0);
    waitUntil([&] { return !game().player->isFire() || game().things().size() < things - 1; });
    EXPECT_EQ(game().score(), before - 500);

    start(40);
    LocalPrefs::SetInt("GO_ButBuyLightYes", 1);
    game().OpenBuyBombLight(1);
    EXPECT_EQ(stored("GO_ButBuyLightYes"), 0);
    runSeconds(9.5);
    EXPECT_TRUE(game().cheatLine->object().on());
    EXPECT_FALSE(game().btn_AddLight->usable);
    runSeconds(1);
    EXPECT_TRUE(game().btn_AddLight->usable);
}

TEST_F(GoldMinerTest, WhoeverDoesNothingHasTime) {
    start(120);
    const double from = sceneTime();
    waitUntil([&] { return !shell()->running(); });
    EXPECT_GT(sceneTime() - from, 40);
    runSeconds(1);
    EXPECT_TRUE(shell()->lostSign->on());
    EXPECT_EQ(stored("GoldOreCurrentLevel"), 120);
}

}  // namespace
}  // namespace action::gold_miner
