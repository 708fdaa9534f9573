#include "games/jump/line_up/line_up.h"

#include "games/jump/line_up/row.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace jump::line_up {

TEST(RowTest, WhoeverIsAtMostItsOwnHeightLowerFits) {
    for (auto [above, fit] : {std::pair(0.0f, Fit::perfect),
                              {0.09f, Fit::perfect},
                              {-0.09f, Fit::perfect},
                              {0.12f, Fit::miss},
                              {-0.12f, Fit::good},
                              {-1.8f, Fit::good},
                              {-2.1f, Fit::miss}})
        EXPECT_EQ(fitOf(1 + above, 1, 2), fit) << above;
}

class LineUpTest : public GameTest {
protected:
    static constexpr Vec2 anywhere{960, 300};
    Ref<LineUpGameManager> game() { return findOne<LineUpGameManager>(); }
    int score() { return std::stoi(shell()->score->text); }
    static float heightOf(const Ref<LineUpObstacle>& one) { return one->object().position().y; }

    void start(const std::string& scene) {
        open(scene, 3, true);
        tapButton("开始");
    }
    // So much above the one before it.
    void place(float above) {
        waitUntil([&] { return bool(game()->sliding); });
        const float goal = heightOf(game()->row.back()) + above;
        const float perFrame = std::abs(game()->sliding->speed) / 60;
        waitUntil([&] { return std::abs(heightOf(game()->sliding) - goal) <= perFrame; });
        tapAt(anywhere);
    }
};

TEST_F(LineUpTest, RowAfterRowCanBeFinishedAndEachIsShownFirst) {
    start("LineUp");
    std::set<int> lengths;
    for (int row = 0, points = 0; row < 12; row++) {
        const int length = game()->bridgeLength;
        lengths.insert(length);
        waitUntil([&] { return game()->view->object().position().x > 0.5f; });
        EXPECT_FALSE(game()->sliding);
        for (int i = 1; i < length; i++) {
            waitUntil([&] { return bool(game()->sliding); });
            EXPECT_GE(std::abs(game()->sliding->speed), 1);
            EXPECT_LE(std::abs(game()->sliding->speed), 2);
            const bool level = randomInt(0, 2) == 0;
            place(level ? 0 : -0.16f);  // a trembling hand
            ASSERT_TRUE(shell()->running());
            ASSERT_EQ(score(), points += level ? 2 : 1);
        }
        EXPECT_TRUE(game()->SuccessImage->on());
        waitUntil([&] { return !game()->SuccessImage->on(); });
    }
    EXPECT_EQ(lengths, (std::set<int>{5, 6, 7}));

    place(0.3f);
    EXPECT_FALSE(shell()->running());
    const int points = score();
    runSeconds(1.5);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + std::to_string(points));
    EXPECT_EQ(GameStatic::GameTrainScore, "0");
    tapButton("再玩一次");
    EXPECT_EQ(findAll<LineUpObstacle>().size(), 2) << "the missed one is gone";
    place(0);
    EXPECT_EQ(score(), 2);
}

TEST_F(LineUpTest, WhoeverComesTooLowLosesAtTheLastOne) {
    start("LineUp");
    const int length = game()->bridgeLength;
    for (int i = 1; i < length; i++) {
        ASSERT_TRUE(shell()->running());
        place(-0.45f);
    }
    EXPECT_FALSE(shell()->running());
    EXPECT_EQ(score(), length - 1);
    EXPECT_LT(heightOf(game()->row.back()), heightOf(game()->bridgeEnd));
}

TEST_F(LineUpTest, OnlyANewPressCounts) {
    start("LineUp");
    holdAt(anywhere, 4);
    EXPECT_TRUE(game()->sliding->moving);
    tapButton("BtnSetting");
    tapButton("继续");
    EXPECT_TRUE(game()->sliding->moving);
}

TEST_F(LineUpTest, OneThatNobodyStopsEndsTheGameOnceItIsFarAway) {
    start("LineUp");
    waitUntil([&] { return !shell()->running(); });
    EXPECT_NEAR(std::abs(heightOf(game()->sliding)), 10, 0.1);
    EXPECT_EQ(score(), 0);
}

TEST_F(LineUpTest, EachEyeGetsItsOwnBlocks) {
    for (const char* scene : {"ExpertBuilder", "BirdRowStation"}) {
        start(scene);
        for (int i = 1; i < game()->bridgeLength; i++) {
            place(0);
            runSeconds(0.1);
            EXPECT_TRUE(eyesApart()) << scene;
        }
        runSeconds(0.5);
        EXPECT_TRUE(eyesApart()) << scene << ", on the photo";
        waitUntil([&] { return bool(game()->sliding); });
        place(0);
        EXPECT_TRUE(eyesApart()) << scene << ", in the next row";
        place(0.5f);
        EXPECT_GE(LocalPrefs::GetInt(std::string(scene) + "HighScore"), 8);
    }
}

}  // namespace jump::line_up
