#include "games/runners/color_tunnel/color_tunnel.h"

#include "engine/base/smoothing.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace runners::color_tunnel {

TEST(ColorTunnelFlightTest, RingsComeEverFasterAndHoldALikeOrLeaveAWay) {
    const float speeds[] = {16, 28, 40, 40};
    for (int choice = 0; choice < 4; choice++) {
        seedRandom(7);
        Flight flight(choice);
        EXPECT_EQ(flight.speed(), speeds[choice]);
        std::vector<float> apart;
        float before = 0;
        int seen = 0;
        for (int i = 0; i < 60 * 240; i++) {
            flight.step(1 / 60.0f);
            if (flight.ringsGone() + int(flight.rings().size()) <= seen) continue;
            seen = flight.ringsGone() + int(flight.rings().size());
            const Ring& last = flight.rings().back();
            if (last.pieces.size() == 1) continue;
            std::set<Shape> shapes;
            for (const Piece& piece : last.pieces) shapes.insert(piece.shape);
            EXPECT_TRUE(shapes.size() == playerShapes || last.pieces.size() == 2);
            apart.push_back(float(i) / 60 - before);
            before = float(i) / 60;
        }
        ASSERT_GT(apart.size(), 80u);
        EXPECT_NEAR(apart[2] - apart[12], 0.3, 0.04);
        EXPECT_NEAR(apart.back(), 1.5, 0.03);
    }
}

class ColorTunnelTest : public GameTest {
protected:
    Ref<ColorTunnelGameManager> game() { return findOne<ColorTunnelGameManager>(); }
    int score() { return std::stoi(shell()->score->text); }

    // The finger slides by as much as the hand shows.
    void slideToLike(float most) {
        const Ring* next = game()->flight.next();
        const float way = next ? game()->flight.toLike(*next) : 0;
        if (std::abs(way) < 4) return runFrame(1.0 / 60, false);
        const float pixels = std::clamp(way / 0.22f, -most, most);
        swipeFrom({960, 300}, {pixels, 0});
    }
};

TEST_F(ColorTunnelTest, WhoeverFindsItsLikeScoresAndAnotherPieceEndsIt) {
    LocalPrefs::SetInt("ColorTunnelHistory", 4);
    open("ColorTunnel", 1);
    waitUntil([&] {
        slideToLike(400);
        return score() == 6 || !shell()->running();
    });
    ASSERT_TRUE(shell()->running());
    EXPECT_EQ(game()->flight.speed(), 28);
    waitUntil([&] { return !shell()->running(); });
    const std::string points = std::to_string(score());
    runSeconds(1.5);
    EXPECT_TRUE(shell()->wonSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, points);
    EXPECT_EQ(std::to_string(LocalPrefs::GetInt("ColorTunnelHistory")), points);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + points);
}

TEST_F(ColorTunnelTest, WhoeverDoesNothingHasTenQuietSecondsAndEarnsNoStar) {
    for (int level = 0; level < 3; level++) {
        seedRandom(uint64_t(level) + 1);
        open("ColorTunnel", level);
        runSeconds(10);
        EXPECT_EQ(score(), 0) << level;
        EXPECT_TRUE(game()->hand->hand->on());
        for (int i = 0; i < 300 && shell()->running(); i++) runSeconds(1);
        ASSERT_FALSE(shell()->running()) << level;
        EXPECT_GT(score(), 0) << level;  // only then another piece does harm
        EXPECT_FALSE(shell()->wonSign->on()) << level;
    }
}

TEST_F(ColorTunnelTest, WhoeverOnlyFollowsTheHandIsLedToSeveralLikes) {
    LocalPrefs::SetInt("ColorTunnelHistory", 4);  // from a first day that went badly
    for (int level : {0, 2}) {
        open("ColorTunnel", level);
        waitUntil([&] {
            if (game()->hand->hand->shown()) slideToLike(400);
            else runFrame(1.0 / 60, false);
            return score() == 5 || !shell()->running();
        });
        EXPECT_TRUE(shell()->running()) << level;
    }
}

TEST_F(ColorTunnelTest, KeysAndFingerTurnItTheSameWayAndButtonsDont) {
    open("ColorTunnel", 0);
    const float start = game()->flight.angle();
    swipeFrom({700, 300}, {100, 0});
    EXPECT_NEAR(game()->flight.angle() - start, 22, 0.1);
    feed(KeyPressed{Key::a}, 0.5);
    feed(KeyReleased{Key::a});
    EXPECT_LT(game()->flight.angle(), start - 40);
    const float there = game()->flight.angle();
    swipeFrom(middleOnScreen(*findObject("Game/Play/Page/BtnSetting")), {300, 0});
    EXPECT_EQ(game()->flight.angle(), there);
}

TEST_F(ColorTunnelTest, WithoutALevelFromTheHostTheChildChoosesAndKeepsIt) {
    open("ColorTunnel", 3, true);
    tapButton("开始");
    tapButton("困难");
    waitForPlay();
    EXPECT_EQ(game()->flight.speed(), 40);
    openAgain("ColorTunnel", 3);
    EXPECT_EQ(game()->flight.speed(), 40);
}

}  // namespace runners::color_tunnel
