#include "games/reaction/bricks_breaker/bricks_breaker.h"

#include "engine/base/text.h"
#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/test_play.h"

namespace reaction::bricks_breaker {
namespace {

class BricksBreakerTest : public GameTest {
protected:
    BricksBreakerGameManager& game() { return *findOne<BricksBreakerGameManager>(); }
    int score() { return parseInt(shell()->score->text).value_or(-1); }
    void start(const std::string& scene) {
        open(scene);
        tapButton("开始");
        waitForPlay();
        runSeconds(0.6);
    }
    // Where the lowest ball is, and whether it comes down.
    std::pair<Vec2, bool> lowest() {
        std::pair<Vec2, bool> found{{0, 100}, false};
        for (auto& ball : findAll<BricksBreakerBall>())
            if (Vec2 at = ball->object().position(); at.y < found.first.y)
                found = {at, ball->object().get<Body>()->velocity.y < 0};
        return found;
    }
    // Moves the paddle below it, with an error that changes.
    void play(float error, double seconds, bool stopsAtLevel2 = false) {
        const double until = sceneTime() + seconds;
        float off = 0;
        bool down = false;
        while (shell()->running() && sceneTime() < until) {
            const auto [at, comesDown] = lowest();
            if (comesDown && !down) off = randomFloat(-error, error);
            down = comesDown;
            input.feed(FingerDown{1, pointOnScreen(Vec2(at.x + off, -3.2f))});
            runSeconds(1.0 / 60);
            input.feed(FingerUp{1, pointOnScreen(Vec2(at.x + off, -3.2f))});
            runSeconds(1.0 / 60);
            if (stopsAtLevel2 && game().level() == 2) return;
        }
    }
};

TEST_F(BricksBreakerTest, WhoeverKeepsTheBallBreaksBothLevels) {
    for (const char* scene : {"BricksBreaker", "CatExterminateRat", "PickingPeach"}) {
        bool won = false;
        for (uint64_t seed = 1; seed <= 12 && !won; seed++) {  // some catch what ends it
            seedRandom(seed);
            start(scene);
            play(0.8f, 100, true);
            if (!shell()->running()) continue;
            EXPECT_EQ(game().level(), 2);
            EXPECT_EQ(score(), 0);
            runSeconds(0.5);
            if (behindGlasses()) EXPECT_TRUE(eyesApart());
            play(0.8f, 100);
            won = game().broken() >= game().levels[1].bricks;
            runSeconds(1);
            EXPECT_EQ(shell()->wonSign->on(), won);
            EXPECT_EQ(shell()->overBest->text,
                      "历史最高分: " + toText(LocalPrefs::GetInt(std::string(scene) + "HighScore")));
        }
        EXPECT_TRUE(won) << scene;
    }
}

TEST_F(BricksBreakerTest, TheFirstBallThatIsLostEndsIt) {
    start("BricksBreaker");
    runSeconds(3);
    EXPECT_EQ(shell()->time->text, "90");  // nothing runs before the first tap
    tapAt({960, 500});
    input.feed(FingerDown{1, {400, 100}});  // far from it
    waitUntil([&] { return !shell()->running(); });
    feed(FingerUp{1, {400, 100}}, 1);
    EXPECT_FALSE(shell()->wonSign->on());
    EXPECT_EQ(LocalPrefs::GetInt("BricksBreakerHighScore"), score());
    goOn("再玩一次");
    waitForPlay();
    EXPECT_EQ(score(), 0);
}

TEST_F(BricksBreakerTest, WhatFallsHelpsOrHinders) {
    start("BricksBreaker");
    tapAt({960, 500});
    tapButton("BtnSetting");  // all stands still meanwhile
    const Vec2 place = lowest().first;
    runSeconds(2);
    EXPECT_EQ(lowest().first, place);
    tapButton("继续");
    const float width = game().width();
    game().take(Item::expand);
    EXPECT_GT(game().width(), width * 1.2f);
    game().take(Item::shrink);
    EXPECT_LT(game().width(), width * 0.8f);
    const auto speed = [] {
        return glm::length(findOne<BricksBreakerBall>()->object().get<Body>()->velocity);
    };
    game().take(Item::fast);
    EXPECT_NEAR(speed(), 7, 0.01f);
    game().take(Item::slow);
    EXPECT_NEAR(speed(), 3, 0.01f);
    game().take(Item::balls);
    EXPECT_EQ(game().ballCount(), 2);
    EXPECT_EQ(findAll<BricksBreakerBall>().size(), 2u);
    const int before = game().broken();
    game().take(Item::laser);
    play(0, 2);
    EXPECT_GT(game().broken(), before + 4);
    if (shell()->running()) play(0, 7);
    if (shell()->running()) EXPECT_NEAR(game().width(), width, 0.01f);
    if (shell()->running()) game().take(Item::death);
    EXPECT_FALSE(shell()->running());
}

}  // namespace
}  // namespace reaction::bricks_breaker
