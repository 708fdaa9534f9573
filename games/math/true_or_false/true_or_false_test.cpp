/*
 * Checks many drawn cards against the rules of arithmetic, then plays the scene with a finger that
 * knows the answers. The scene tests turn on timing: what a card in flight ignores, when the
 * clocks stand still and which of them ends the game.
 */
#include "games/math/true_or_false/true_or_false.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::true_or_false {
namespace {

TEST(TrueOrFalseCards, ACardIsWhatItIsSaidToBe) {
    // A fixed seed, so that a failure comes back in the next run.
    seedRandom(1);
    for (int i = 0; i < 10000; i++) {
        const bool advanced = i % 2 == 1;
        const auto [a, b, op, truth, shown, isCorrect] = CreateQuestion(advanced);
        // One entry for each operation, in the order of the enum. Division is checked by
        // multiplying, so a remainder can't be rounded away.
        const bool holds[] = {a + b == truth, a - b == truth, a * b == truth, a == b * truth && b > 0};
        ASSERT_TRUE(holds[int(op)]);
        ASSERT_EQ(op >= OperationType::Multiplication, advanced);
        // 81 is 9 * 9, the largest product.
        ASSERT_TRUE(truth >= 0 && truth <= (advanced ? 81 : 20));
        ASSERT_EQ(shown == truth, isCorrect);
        ASSERT_TRUE(shown >= 0 && std::abs(shown - truth) <= 5);
    }
}

class TrueOrFalseTest : public GameTest {
protected:
    void start(const std::string& mode) {
        open("DetectiveGenius", 1, true);
        tapButton(mode);
        // Longer than the 30 seconds of a card, which would be over by now if its clock ran.
        runSeconds(40);  // nothing runs behind the guidance
        tapButton("BtnGo");
        EXPECT_EQ(shell()->time->text, "120");
    }
    Ref<DetectiveGeniusCtr> game() { return findOne<DetectiveGeniusCtr>(); }
    void pull(float way) { carry({900, 500}, {{900 + way, 500}}); }
    void call(bool right, float way = 70) {
        // To answer rightly, a true card goes right and a false one left; to answer wrongly, the
        // other way round.
        pull(game()->currentQuestion.isCorrect == right ? way : -way);
        letGo();
    }
};

TEST_F(TrueOrFalseTest, EachCardGetsOneVerdictAndNoneAfterTheEnd) {
    start("Normal");
    // One pixel short of a swipe, so the card has to come back.
    call(true, 69);
    runSeconds(1);
    EXPECT_EQ(game()->cardObject->localPosition(), Vec3(0));

    for (int i = 0; i < 2; i++) call(true);  // the second one while it flies
    runSeconds(0.3);
    // Taken when the flight is over; the clock has to stand still while the verdict is shown.
    const float left = game()->clock.left;
    runSeconds(0.8);
    EXPECT_EQ(game()->clock.left, left);
    runSeconds(2);

    const Question missed = game()->currentQuestion;
    call(false);
    runSeconds(0.4);
    EXPECT_TRUE(game()->wrongFeedback->shown());
    EXPECT_EQ(game()->correctAnswerText->text, missed.textWith(missed.correctAnswer));
    runSeconds(2);
    // One right answer. The swipe during the flight and the wrong answer brought nothing.
    EXPECT_EQ(game()->score(), 10);

    for (int i = 0; i < 4; i++) {
        // Stays below the 30 seconds of a card, while four such cards use up most of the game's
        // 120 and bring 40 more points.
        runSeconds(24);
        call(true);
        runSeconds(2.4);
    }
    // Leaves less than the 0.3 seconds of a flight, so the game ends before this last card can
    // score.
    runSeconds(game()->clock.left - 0.2);
    call(true);
    runSeconds(3);
    EXPECT_EQ(shell()->time->text + " " + shell()->score->text + " " + shell()->overBest->text,
              "0 50 历史最佳：50");
    EXPECT_EQ(LocalPrefs::GetInt("DetectiveGeniusScore"), 50);
}

TEST_F(TrueOrFalseTest, ACardLeftAloneEndsTheGameAndTheNextKeepsTheMode) {
    start("Advanced");
    pull(300);
    // 300 pixels would make 60 degrees, but the lean stops at 30; turned by -30, it reads as 330.
    EXPECT_NEAR(game()->cardObject->localAngles().z, 330, 0.01f);
    shell()->openSettings();  // the card slips out of the hand
    runSeconds(50);
    letGo();
    tapButton("继续");
    // One second short of the card's 30, so none of the 50 behind the settings may have counted.
    runSeconds(29);
    EXPECT_EQ(game()->cardObject->localPosition(), Vec3(0));
    EXPECT_TRUE(game()->asking());
    runSeconds(1);
    EXPECT_TRUE(shell()->overPage->shown());

    tapButton("再玩一次");
    tapButton("BtnGo");
    EXPECT_GE(game()->currentQuestion.op, OperationType::Multiplication);
    EXPECT_EQ(LocalPrefs::GetInt("DetectiveGeniusAdvanced"), 1);
}

}  // namespace
}  // namespace math::true_or_false
