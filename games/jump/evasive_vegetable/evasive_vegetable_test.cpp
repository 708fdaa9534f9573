/*
 * Checks the drawing of waves by numbers, then plays games by touch, keys and gamepad. start opens
 * a scene, picks a difficulty and waits until the piece can move; left tells how far it is from
 * the open column, and goToTheOpenColumn presses until that is 0. The piece going off and on again
 * marks the step from one wave to the next.
 */
#include "games/jump/evasive_vegetable/evasive_vegetable.h"

#include "games/kit/game_test.h"
#include "games/kit/played_with.h"
#include "games/kit/test_play.h"

namespace jump::evasive_vegetable {

TEST(WaveTest, ColumnsFillTheViewAndOneStaysOpen) {
    std::set<size_t> counts;
    std::set<int> safe;
    // Index 9 can be the open one only in waves of ten columns, so it takes many draws to meet all
    // ten indexes.
    for (int i = 0; i < 400; i++) {
        const Wave wave = drawWave({7, 4}, 5, 10);
        const int count = int(wave.columns.size());
        counts.insert(count);
        safe.insert(wave.safe);
        // The view is 14 wide, so five columns are 2.8 wide each and ten are 1.4.
        EXPECT_NEAR(wave.width * float(count), 14, 1e-4);
        EXPECT_NEAR(wave.columns.front().x - wave.width / 2, -7, 1e-4);
        EXPECT_NEAR(wave.columns.back().x + wave.width / 2, 7, 1e-4);
        for (int c = 0; c < count; c++) {
            EXPECT_GE(wave.columns[c].top, -2.4f - 1e-4);
            EXPECT_LE(wave.columns[c].top, -0.8f + 1e-4);
            EXPECT_FLOAT_EQ(wave.closed(c) - wave.columns[c].top, c == wave.safe ? 1.5f : 0);
        }
    }
    EXPECT_EQ(counts, (std::set<size_t>{5, 6, 7, 8, 9, 10}));
    EXPECT_EQ(safe.size(), 10);
}

class EvasiveVegetableTest : public GameTest {
protected:
    Ref<EvasiveVegetableGameManager> game() { return findOne<EvasiveVegetableGameManager>(); }
    // Above 0 the way is to the right: open column 6, piece on 4, 2 to go.
    int left() { return int(game()->wave().safe) - game()->column(); }
    std::string time() { return shell()->time->text; }
    std::string score() { return shell()->score->text; }

    void start(const std::string& scene, int difficulty) {
        open(scene, 3, true);
        shell()->levelChoice->setSilently(difficulty);
        tapButton("开始");
        untilItMoves();
    }
    void untilItMoves() {
        waitUntil([&] { return game()->player->on(); });
        // The piece shows just before the countdown lets it move.
        runSeconds(0.05);
    }
    void press(bool right) {
        if (withPad()) tapPad(right ? PadButton::right : PadButton::left);
        else tapAt({right ? 1500 : 400, 400});
    }
    void goToTheOpenColumn() {
        // Ten columns are at most nine presses apart.
        for (int i = 0; i < 10 && left() != 0; i++) press(left() > 0);
        ASSERT_EQ(left(), 0);
    }
};

TEST_F(EvasiveVegetableTest, WhoeverStandsInTheOpenColumnScoresAndAnyOtherEndsTheGame) {
    for (auto [difficulty, seconds] : {std::pair(0, 10.8f), {1, 6.8f}, {2, 3.8f}}) {
        start("EvasiveVegetable", difficulty);
        // The clock drops the fraction: 10.8 shows as 10.
        EXPECT_EQ(time(), std::to_string(int(seconds)));
        for (int wave = 1; wave <= 5; wave++) {
            goToTheOpenColumn();
            waitUntil([&] { return score() == std::to_string(wave); });
            waitUntil([&] { return !game()->player->on(); });
            untilItMoves();
        }
        // Steps out of the open column, to the right only from the first, where there is nothing
        // to the left.
        if (left() == 0) press(game()->column() == 0);
        const double begun = sceneTime();
        waitUntil([&] { return !shell()->running(); });
        // Smashers strike in a closed column soon after they start, so the game ends about when
        // the countdown does.
        EXPECT_NEAR(sceneTime() - begun, seconds, 0.5);
        runSeconds(1);
        EXPECT_TRUE(shell()->overPage->on());
        EXPECT_EQ(score(), "5");
        EXPECT_EQ(LocalPrefs::GetInt("EvasiveVegetableDifficultyLevel"), difficulty);
        EXPECT_EQ(LocalPrefs::GetInt("EvasiveVegetableHighScore"), 5);
        EXPECT_EQ(GameStatic::GameTrainScore, "0");
    }
}

TEST_F(EvasiveVegetableTest, OnePressIsOneColumn) {
    start("EvasiveVegetable", 0);
    const int last = int(game()->wave().columns.size()) - 1;
    EXPECT_TRUE(game()->TextTip->on());
    // More presses than there are columns, so it has to stop at the edge.
    for (int i = 0; i < 12; i++) press(false);
    EXPECT_EQ(game()->column(), 0);
    EXPECT_FALSE(game()->TextTip->on());
    // Held for half a second, it is still one press.
    holdAt({1500, 400}, 0.5);
    EXPECT_EQ(game()->column(), 1);
    tapButton("BtnSetting");
    tapButton("继续");
    EXPECT_EQ(game()->column(), 1);
    tapKey(Key::right);
    EXPECT_EQ(game()->column(), 2);
    for (int i = 0; i < 12; i++) press(true);
    EXPECT_EQ(game()->column(), last);
}

TEST_F(EvasiveVegetableTest, HeadsetPlaysByGamepadAndBeginsAgain) {
    GameStatic::InputModel = InputModel::Gamepad;
    input.feed(PadPlugged{true});
    open("EvasiveVegetableVR", 3, true);
    untilItMoves();
    const int column = game()->column();
    // Aimed at a side where there is a column to hop to, so that a touch that counted would show.
    tapAt({column == 0 ? 1500 : 400, 400});  // a stray touch; only the arrows count
    EXPECT_EQ(game()->column(), column);
    goToTheOpenColumn();
    waitUntil([&] { return score() == "1"; });
    waitUntil([&] { return !game()->player->on(); });
    untilItMoves();
    if (left() == 0) press(game()->column() == 0);
    waitUntil([&] { return !shell()->running(); });
    // Here the next game begins without a press.
    waitUntil([&] { return shell()->running(); });
    EXPECT_EQ(score(), "0");
}

TEST_F(EvasiveVegetableTest, EachEyeGetsItsOwnColumns) {
    for (const char* scene : {"ClimbingArgali", "HamsterLooksNest"}) {
        start(scene, 2);
        EXPECT_TRUE(eyesApart()) << scene;
        goToTheOpenColumn();
        waitUntil([&] { return score() == "1"; });
        runSeconds(0.1);
        EXPECT_TRUE(eyesApart()) << scene << ", with sparks";
        EXPECT_TRUE(LocalPrefs::HasKey(std::string(scene) + "DifficultyLevel"));
    }
}

}  // namespace jump::evasive_vegetable
