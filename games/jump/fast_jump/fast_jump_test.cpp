#include "games/jump/fast_jump/fast_jump.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::fast_jump {

class FastJumpTest : public GameTest {
protected:
    static constexpr Vec2 anywhere{1200, 300};
    Ref<FastJumpUIManager> game() { return findOne<FastJumpUIManager>(); }
    int score() { return std::stoi(shell()->score->text); }
    Vec3 player() { return game()->player->object().position(); }
    Ref<FastJumpObstacle> next() {
        for (const auto& one : game()->obstacles)
            if (one->object().position().x > player().x + 1) return one;
        return {};
    }

    void start(const std::string& scene) {
        open(scene, 3, true);
        tapButton("开始");
        runSeconds(0.3);
    }
    // So far beyond the middle of the next one a press of this length would land.
    float offAfter(float press) {
        const Ref<Body> body = game()->player->get<Body>();
        const Vec2 speed = game()->jumpForce(press) * (stepTime() / body->mass);
        const float weight = 9.81f * body->gravity;
        const Vec3 way = next()->object().position() - player();
        constexpr float standing = 1.2f;
        const float drop = way.y + standing, root = speed.y * speed.y - 2 * weight * drop;
        return root < 0 ? -100 : speed.x * (speed.y + std::sqrt(root)) / weight - way.x;
    }
    float bestPress() {
        float best = 0;
        for (float press = 0; press <= 0.2f; press += 0.005f)
            if (std::abs(offAfter(press)) < std::abs(offAfter(best))) best = press;
        return best;
    }
    void leap(float press) {
        holdAt(anywhere, press);
        waitUntil([&] { return !game()->inAir || !shell()->running(); });
    }
};

TEST_F(FastJumpTest, ALongerPressLeapsFartherUpToALimit) {
    for (auto [scene, least, half, most] :
         {std::tuple("FruitBounce", Vec2(210, 324), Vec2(225, 612), Vec2(240, 900)),
          {"PerfectLeap", Vec2(185, 252), Vec2(210, 549), Vec2(235, 846)}}) {
        open(scene, 3, true);
        for (auto [press, force] : {std::pair(0.0f, least), {0.1f, half}, {0.2f, most}, {3.0f, most}})
            EXPECT_LT(glm::distance(game()->jumpForce(press), force), 0.01f) << scene << press;
    }
}

TEST_F(FastJumpTest, WhoeverMeasuresItsPressesGoesFar) {
    for (const char* scene : {"FruitBounce", "PerfectLeap"}) {
        start(scene);
        std::set<int> gains;
        float before = -0.5f;
        for (int leaps = 0, points = 0; leaps < 60; leaps++) {
            const Ref<FastJumpObstacle> goal = next();
            const float height = goal->object().position().y;
            EXPECT_LE(std::abs(height - before), 1.25f + 1e-4f);
            EXPECT_GE(height, -4);
            EXPECT_LE(height, 2);
            before = height;
            leap(std::max(bestPress() + randomFloat(-0.015f, 0.015f), 0.01f));  // a trembling hand
            ASSERT_TRUE(shell()->running()) << scene << leaps;
            const int gain = score() - std::exchange(points, score());
            gains.insert(gain);
            if (gain == 2) EXPECT_NEAR(player().x, goal->object().position().x, 1e-3);
            runSeconds(0.2);
            EXPECT_LT(goal->object().position().y, height);  // it sinks
        }
        EXPECT_EQ(gains, (std::set<int>{1, 2}));
        EXPECT_LT(game()->obstacles.size(), 20);

        leap(0.01f);
        waitUntil([&] { return !shell()->running(); });
        const int points = score();  // such a hop may come down where it began
        runSeconds(1.5);
        EXPECT_EQ(shell()->overBest->text, "历史最高分：" + std::to_string(points));
        EXPECT_EQ(LocalPrefs::GetInt(std::string(scene) + "HighScore"), points);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
        tapButton("再玩一次");
        runSeconds(0.3);
        leap(bestPress());
        EXPECT_GE(score(), 1);
    }
}

TEST_F(FastJumpTest, WhoeverLandsAndThenWaitsSinks) {
    for (const char* scene : {"FruitBounce", "PerfectLeap"}) {
        start(scene);
        runSeconds(10);
        EXPECT_TRUE(shell()->running());
        leap(bestPress());
        EXPECT_GE(score(), 1);
        waitUntil([&] { return !shell()->running(); });
        EXPECT_LE(score(), 2);
    }
}

TEST_F(FastJumpTest, AHopThatLeadsBackToTheFirstOneCostsNothing) {
    start("FruitBounce");
    const Vec3 place = game()->obstacles.front()->object().position();
    for (int i = 0; i < 3; i++) {
        leap(0.01f);
        ASSERT_TRUE(shell()->running());
        EXPECT_EQ(score(), 0);
    }
    EXPECT_EQ(game()->obstacles.front()->object().position(), place);
    leap(bestPress());
    EXPECT_GE(score(), 1);
}

TEST_F(FastJumpTest, TheFirstLeapTooShortEndsTheGame) {
    start("FruitBounce");
    leap(0.1f);
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(score(), 0);
}

TEST_F(FastJumpTest, WhoeverPausesWhileItLeavesTheViewHasLostAfterwards) {
    start("FruitBounce");
    tapButton("BtnSetting");
    game()->player->object().setPosition({0, -20, 0});
    runSeconds(0.1);
    tapButton("继续");
    runSeconds(0.1);
    EXPECT_FALSE(shell()->running());
}

TEST_F(FastJumpTest, TapsInTheAirAndOnButtonsLeapNowhereAndSettingsOnlyPause) {
    start("FruitBounce");
    holdAt(anywhere, 0.25, 0.1);
    tapAt(anywhere);
    waitUntil([&] { return !game()->inAir; });
    const int points = score();
    EXPECT_GE(points, 1);
    const Ref<FastJumpObstacle> sinking = game()->obstacles[1];
    tapButton("BtnSetting");
    const float height = sinking->object().position().y;
    runSeconds(5);
    EXPECT_EQ(sinking->object().position().y, height);
    tapButton("继续");
    EXPECT_FALSE(game()->inAir);
    runSeconds(0.5);
    EXPECT_EQ(sinking->object().position().y, height);
    EXPECT_EQ(score(), points);
}

}  // namespace jump::fast_jump
