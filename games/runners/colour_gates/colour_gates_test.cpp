/*
 * Checks the path, gates and speed on a bare GateRun, then plays whole games through the shell.
 * The fixture reads the run to learn whether the next gate would open and taps until it does, or
 * until it doesn't, so a game can be carried on or ended whatever colours are drawn. Saved
 * choices, restarts and the gamepad are tested on top of that.
 */
#include "games/runners/colour_gates/colour_gates.h"

#include "games/kit/game_test.h"
#include "games/kit/played_with.h"
#include "games/kit/test_play.h"

namespace runners::colour_gates {

TEST(ColourGatesRunTest, ThePathTurnsAtEveryThirdBlockAndEachLineButTheFirstHasOneGate) {
    const Vec2 corners[] = {{0, 9}, {9, 9}, {9, 18}, {18, 18}};
    for (int i = 0; i < 4; i++) EXPECT_EQ(placeAt(float(i + 1) * 9), corners[i]);
    EXPECT_EQ(placeAt(6), Vec2(0, 6));
    // A line is 9 units long, so a way of 12 is one whole line and 3 units of the next.
    EXPECT_EQ(placeAt(12), Vec2(3, 9));

    seedRandom(1);
    for (int choice = 0; choice < 3; choice++) {
        GateRun run(0, choice);
        EXPECT_EQ(run.colorCount(), choice + 2);
        std::set<int> places, colors;
        for (int i = 0; i < 200; i++) {
            const Gate gate = run.gate(i);
            // Gate 0 is on the second line, blocks 3 to 5. The remainders checked below show that
            // it keeps off the corner, block 3.
            EXPECT_EQ(gate.block / 3, i + 1);
            places.insert(gate.block % 3);
            colors.insert(gate.color);
        }
        EXPECT_EQ(places, (std::set<int>{1, 2}));
        EXPECT_EQ(int(colors.size()), choice + 2);
    }
}

TEST(ColourGatesRunTest, EachBlockLeftBehindMakesItFasterUpToTen) {
    const float starts[] = {3, 5, 7, 7};
    for (int preset = 0; preset < 4; preset++) {
        GateRun run(preset, 0);
        EXPECT_EQ(run.speed(), starts[preset]);
        while (run.score() < 1) run.step(0.02f);
        if (preset == 2) EXPECT_NEAR(run.speed(), 7.0003, 1e-5);
        while (run.score() < 2000) {
            while (!run.opens(run.gate(run.gatesBehind()))) run.nextColor();
            // The colour was matched just before, so no gate may be closed here, however fast the
            // run has become.
            ASSERT_NE(run.step(0.02f), GateRun::Met::closedGate);
        }
        EXPECT_GT(run.speed(), 9.9);
        EXPECT_LE(run.speed(), 10);
    }
}

class ColourGatesTest : public GameTest {
protected:
    static constexpr Vec2 anywhere{1400, 300};
    Ref<RaCa_UpdateController> game() { return findOne<RaCa_UpdateController>(); }
    int score() { return std::stoi(shell()->score->text); }
    // Gates count from 0, so the number of those behind is also the number of the next one.
    bool closed() { return !game()->run.opens(game()->run.gate(game()->run.gatesBehind())); }
    void tap() { withPad() ? tapPad(PadButton::south) : tapAt(anywhere); }

    void playTo(int gate) {
        waitUntil([&] {
            // One tap each time round; with four colours it may take three until the gate opens.
            // The wait also ends with the game, so it doesn't promise that the gate was reached.
            if (closed()) tap();
            return game()->run.gatesBehind() == gate || !shell()->running();
        });
    }
    void hitGate() {
        waitUntil([&] {
            // Taps only while the gate would open, since the colour after a matching one is wrong
            // for it.
            if (!closed()) tap();
            return !shell()->running();
        });
    }
};

TEST_F(ColourGatesTest, WhoeverTakesTheGatesColourGoesOnAndAnotherOneEndsIt) {
    LocalPrefs::SetInt("RC_BestScore", 20);
    LocalPrefs::SetInt("RC_CurrentDColor", 2);
    open("ColourGates", 1);
    playTo(12);
    ASSERT_TRUE(shell()->running());
    hitGate();
    const std::string points = std::to_string(score());
    // The twelfth gate is on block 37 or 38, so the score must be past 33, which also beats the
    // saved 20.
    EXPECT_GT(score(), 33);
    runSeconds(1.5);
    EXPECT_FALSE(shell()->wonSign->on() || shell()->lostSign->on());
    EXPECT_EQ(GameStatic::GameTrainScore, points);
    EXPECT_EQ(std::to_string(LocalPrefs::GetInt("RC_BestScore")), points);
    EXPECT_EQ(shell()->overBest->text, "历史最佳：" + points);
}

TEST_F(ColourGatesTest, TheChosenPieceColoursAndSpeedHoldAlsoAfterARestart) {
    open("ColourGates", 3, true);
    findObject("Game/Start/Choices/Speed")->get<Dropdown>()->chosen = 2;
    findObject("Game/Start/Choices/Colors")->get<Dropdown>()->chosen = 1;
    tapOn(*findObject("Game/Start/Snail"));
    waitForPlay();
    // The second time round nothing is chosen, so speed, colours and piece must come from what was
    // kept.
    for (bool again : {false, true}) {
        if (again) openAgain("ColourGates", 3);
        EXPECT_EQ(game()->run.speed(), 7);
        EXPECT_EQ(game()->run.colorCount(), 3);
        EXPECT_TRUE(findObject("Player3(Clone)"));
    }
    openAgain("ColourGates", 1);  // the host's level comes first
    EXPECT_EQ(game()->run.speed(), 5);
}

TEST_F(ColourGatesTest, HeadsetPlaysByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("ColourGatesVR", 3, true);
    playTo(3);
    EXPECT_GT(score(), 0);
    hitGate();
    // No button is pressed during this wait: the next round has to begin by itself.
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(score(), 0);
}

}  // namespace runners::colour_gates
