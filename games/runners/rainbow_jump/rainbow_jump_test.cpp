/*
 * Plays the game through its scenes with simulated fingers and checks the score, the end page, the
 * layout of the lines and the pause. The helpers look at the same lines the game holds to decide
 * when to leap, so a run can last as long as a test needs.
 */
#include "games/runners/rainbow_jump/rainbow_jump.h"

#include <set>

#include "games/kit/game_test.h"
#include "games/kit/glasses.h"
#include "games/kit/test_play.h"

namespace runners::rainbow_jump {
namespace {

class RainbowJumpTest : public GameTest {
protected:
    Ref<RainbowGameManager> game() { return findOne<RainbowGameManager>(); }
    Vec2 place() { return flat(game()->player->object().position()); }
    std::string score() { return shell()->score->text; }
    void start(const std::string& scene) {
        open(scene, 3, true);
        tapButton("开始");
        runSeconds(0.5);
    }
    void tap() { holdAt({960, 300}, 0.08); }

    // Whoever jumps now comes down on one, a second later.
    bool plankComes() {
        const auto& lines = game()->lines();
        // Lines are ordered from the lowest up, so the first one above the player is the next to
        // reach. A plank at -2 with speed 2 will be over a player at 0 in one second.
        const auto next = std::ranges::find_if(lines, [&](auto& line) { return line.height > place().y; });
        return next != lines.end() && std::ranges::any_of(next->bars, [&](const Ref<RainbowObstacle>& bar) {
                   return std::abs(bar->object().position().x + next->speed - place().x) < bar->width() / 2;
               });
    }

    void climb(double seconds) {
        for (double end = sceneTime() + seconds; sceneTime() < end && game()->running();) {
            // Near the side a leap without a plank in sight is better than being carried off the
            // screen.
            const bool urgent = std::abs(place().x) > 6;
            if (!game()->inAir() && (urgent || plankComes())) tap();
            else runSeconds(1.0 / 60);
        }
    }
};

// Covers both scenes: a minute of climbing, then standing still until the plank carries the player
// out, then the end page and a second round.
TEST_F(RainbowJumpTest, WhoeverLooksBeforeLeapingClimbsAndWhoeverStandsIsCarriedOff) {
    for (const char* scene : {"RainbowJumping", "SnowJump"}) {
        start(scene);
        const double begun = sceneTime();
        climb(60);
        ASSERT_TRUE(game()->running()) << scene << score();
        // The clock starts at the first leap, which may wait a little for a plank, hence the
        // tolerance.
        EXPECT_NEAR(std::stod(score()), sceneTime() - begun, 0.3);
        EXPECT_GT(place().y, 50);
        if (behindGlasses()) EXPECT_TRUE(eyesApart());

        waitUntil([&] { return !game()->running(); });
        const std::string reached = score();
        runSeconds(1);
        // The end page shows the time reached and the best one, but neither a won nor a lost sign.
        EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
        EXPECT_EQ(shell()->overScore->text, reached);
        EXPECT_EQ(shell()->overBest->text, "历史最佳：" + reached);
        EXPECT_NEAR(LocalPrefs::GetFloat(std::string(scene) + "HighScore"), std::stof(reached), 0.01f);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");

        tapButton("再玩一次");
        // The second tap falls where the button was, and must not count as the first tap of the
        // new round.
        tapAt(input.real().pointer.position);  // some tap everything twice
        runSeconds(3);
        EXPECT_EQ(score(), "0.0") << "it waits for the first tap";
        EXPECT_NEAR(place().y, -1.8f, 0.1f);
    }
}

TEST_F(RainbowJumpTest, LinesGoLeftAndRightInTurnAndStayFull) {
    start("RainbowJumping");
    std::set<int> widths;
    for (int i = 0; i < 40; i++) {
        climb(1);
        const auto& lines = game()->lines();
        for (size_t n = 0; n < lines.size(); n++) {
            const auto& [height, speed, bars] = lines[n];
            // The index will not do, as lines below the view are gone. The height tells the
            // number: 13.2 / 2.2 = 6, which is even, so that line goes right.
            const int number = int(std::round(height / 2.2f));
            EXPECT_NEAR(height, 2.2f * float(number), 0.01f);
            EXPECT_EQ(speed > 0, number % 2 == 0);
            EXPECT_GE(std::abs(speed), 1.5f);
            EXPECT_LE(std::abs(speed), 2.5f);
            for (size_t b = 0; b < bars.size(); b++) {
                EXPECT_GE(bars[b]->width(), 1);
                EXPECT_LE(bars[b]->width(), 3);
                // Cutting off the fraction turns widths from 1 to 3 into 1 or 2; finding both
                // shows that the widths vary.
                widths.insert(int(bars[b]->width()));
                if (b == 0) continue;
                const float gap = bars[b]->object().position().x - bars[b - 1]->object().position().x -
                                  (bars[b]->width() + bars[b - 1]->width()) / 2;
                EXPECT_GT(gap, 0.95f);
                EXPECT_LT(gap, 2.05f);
            }
            // The end planks must stay well out on both sides, however long the line has been
            // gliding.
            EXPECT_LT(bars.front()->object().position().x, -4);
            EXPECT_GT(bars.back()->object().position().x, 4);
        }
    }
    EXPECT_EQ(widths, (std::set{1, 2}));
}

TEST_F(RainbowJumpTest, TheFirstTapJumpsHoweverShortItIs) {
    start("RainbowJumping");
    tapInNoTime({960, 300});
    runSeconds(0.3);
    EXPECT_GT(place().y, -1);
}

TEST_F(RainbowJumpTest, HoldingJumpsAgainAtEachLandingAndPausesHoldAll) {
    start("RainbowJumping");
    input.feed(FingerDown{1, {960, 300}});
    runSeconds(3);
    // The score moves in tenths, so it may be one step away from the true time.
    EXPECT_NEAR(std::stod(score()), 3, 0.11);
    EXPECT_GT(place().y, 2);
    input.feed(FingerUp{1, {960, 300}});
    runSeconds(0.1);
    tapButton("BtnSetting");
    const std::string before = score();
    const Vec2 there = place();
    // Once the run has begun, the open settings hold the clock and the player alike.
    runSeconds(5);
    EXPECT_EQ(score(), before);
    EXPECT_EQ(place(), there);
}

}  // namespace
}  // namespace runners::rainbow_jump
