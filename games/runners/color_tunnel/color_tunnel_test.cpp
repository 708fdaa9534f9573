/*
 * Checks the rhythm and contents of the rings on a bare Flight, then plays whole games through the
 * shell. The fixture finds its way by reading the flight's rings and turning the angle it needs
 * into a swipe, so it steers as a player would. Scores, saved values and speeds are then compared
 * with what the rules give.
 */
#include "games/runners/color_tunnel/color_tunnel.h"

#include "engine/base/smoothing.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace runners::color_tunnel {

TEST(ColorTunnelFlightTest, RingsComeEverFasterAndHoldALikeOrLeaveAWay) {
    const float speeds[] = {16, 28, 40, 20};
    for (int choice = 0; choice < 4; choice++) {
        seedRandom(7);
        Flight flight(choice);
        EXPECT_EQ(flight.speed(), speeds[choice]);
        std::vector<float> apart;
        float before = 0;
        int seen = 0;
        // These are 240 seconds in steps of a sixtieth, long enough for the interval to shrink to
        // its least.
        for (int i = 0; i < 60 * 240; i++) {
            flight.step(1 / 60.0f);
            // Gone and present rings together are all that ever came, so a larger sum means a new
            // one.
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
        // The two gaps are ten rings apart, each 0.03 seconds shorter than the one before: 0.3.
        // The tolerance covers times that are rounded to whole steps.
        EXPECT_NEAR(apart[2] - apart[12], 0.3, 0.04);
        EXPECT_NEAR(apart.back(), 1.5, 0.03);
    }
}

class ColorTunnelTest : public GameTest {
protected:
    Ref<ColorTunnelGameManager> game() { return findOne<ColorTunnelGameManager>(); }
    int score() { return std::stoi(shell()->score->text); }

    // Degrees to the nearest like in the next ring that has one.
    float toLike() {
        const Flight& flight = game()->flight;
        for (const Ring& ring : flight.rings()) {
            // Touching begins at 0.75 units, so a ring closer than 1 leaves no time to turn.
            if (ring.distance < 1) continue;
            // 360 stands for no like. A ring of two may have none, and then the next ring is
            // tried.
            float shortest = 360;
            for (const Piece& piece : ring.pieces) {
                const float way = angleBetween(flight.angle(), ring.angle + piece.angle);
                if (piece.shape == flight.shape() && std::abs(way) < std::abs(shortest)) shortest = way;
            }
            if (shortest < 360) return shortest;
        }
        return 0;
    }
    void slideToLike() {
        const float way = toLike();
        if (std::abs(way) < 4) return runFrame(1.0 / 60, false);
        // Turns degrees back into pixels: 22 degrees need 100. One swipe is held to 400 pixels, or
        // 88 degrees, and the rest is left to the next call. The 0.22 must match degreesPerPixel.
        swipeFrom({960, 300}, {std::clamp(way / 0.22f, -400.0f, 400.0f), 0});
    }
};

TEST_F(ColorTunnelTest, WhoeverFindsItsLikeScoresAndAnotherPieceEndsIt) {
    // Six likes beat this record, so the points must become the new one.
    LocalPrefs::SetInt("ColorTunnelHistory", 4);
    open("ColorTunnel", 1);
    waitUntil([&] {
        slideToLike();
        return score() == 6 || !shell()->running();
    });
    ASSERT_TRUE(shell()->running());
    EXPECT_EQ(game()->flight.speed(), 28);
    // Nobody steers from here on, until another piece ends the flight. A like may still come by
    // chance, so the points are read afterwards.
    waitUntil([&] { return !shell()->running(); });
    const std::string points = std::to_string(score());
    runSeconds(1.5);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, points);
    EXPECT_EQ(std::to_string(LocalPrefs::GetInt("ColorTunnelHistory")), points);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + points);
}

TEST_F(ColorTunnelTest, KeysAndFingerTurnItTheSameWayAndButtonsDont) {
    open("ColorTunnel", 0);
    const float start = game()->flight.angle();
    swipeFrom({700, 300}, {100, 0});
    EXPECT_NEAR(game()->flight.angle() - start, 22, 0.1);
    feed(KeyPressed{Key::a}, 0.5);
    feed(KeyReleased{Key::a});
    // Half a second at 150 degrees a second gives 75, from 22 down to -53, so -40 leaves some
    // slack.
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
    // Flight itself makes speed 20 of a 3, so 40 shows that the kept choice was used.
    EXPECT_EQ(game()->flight.speed(), 40);
}

}  // namespace runners::color_tunnel
