/*
 * Checks the claw's equations on their own, then plays the whole game on its screen. The first
 * test draws thousands of questions and tries all four operators on each. The second reads the
 * right answer from the running game, taps cards as a child would and lets game time pass, so its
 * waits hang on how long the claw's journey takes.
 */
#include "games/math/claw_quiz/claw_quiz.h"

#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::claw_quiz {
namespace {

TEST(ClawQuestions, ExactlyOneOperatorAndOneCardFitAtEveryLevel) {
    seedRandom(1);
    // The numbers grow with the whole part of the level's natural logarithm. 3, 8, 21 and 55 are
    // the first levels where it is 1, 2, 3 and 4.
    for (int level : {1, 2, 3, 4, 5, 7, 8, 21, 55, 500}) {
        Equation last;
        int highestOperator = 0;
        for (int i = 0; i < 2000; i++) {
            const Equation asked = CreateQuestion(level, ChooseOperator(level), last);
            ASSERT_NE(asked, std::exchange(last, asked));
            const auto [a, operateur, b, result] = asked;
            // In the order of Operator, so that the index is the operator.
            const int results[] = {a + b, a - b, a * b, a / b};
            for (int other = plus; other <= divided; other++)
                ASSERT_EQ(results[other] == result, other == operateur) << a << " " << b << " " << result;
            ASSERT_TRUE(result >= 1 && result <= (level <= 2 ? 9 : level <= 4 ? 50 : 99));
            // Up to level 7 the quotient is drawn from 3 to 3.
            if (operateur == divided) ASSERT_TRUE(a % b == 0 && (level > 7 || result == 3));
            highestOperator = std::max(highestOperator, operateur);

            const std::vector<int> cards = numbersToOffer(result);
            ASSERT_EQ(cards.size(), 4u);
            ASSERT_EQ(std::count(cards.begin(), cards.end(), result), 1);
            ASSERT_TRUE(std::is_sorted(cards.begin(), cards.end()) && cards[3] <= 2 * result + 2);
        }
        EXPECT_EQ(highestOperator, level == 1 ? minus : level < 4 ? times : divided);
    }
}

class ClawQuizTest : public GameTest {
protected:
    Ref<MathDoctorGameManager> game() { return findOne<MathDoctorGameManager>(); }
    // valueOf reads symbols and numbers alike. The search has no end of its own, so a card of the
    // wanted sort must be there.
    Object& card(bool right) {
        int i = 0;
        while ((valueOf(game()->reponses[i]->text) == game()->GOODANSWER) != right) i++;
        return game()->BUTTONS_GO->child(i);
    }
    std::string equation() { return readable(*findObject("Equation")); }
};

TEST_F(ClawQuizTest, RightCardsAreCaughtAndWrongOnesCostTime) {
    open("MathDoctor", 3, true);
    tapButton("开始");
    runSeconds(0.4);
    for (int points = 0; points < 20; points++) {
        EXPECT_EQ(game()->level, 1 + points / 5);
        Object& caught = card(true);
        const Vec3 place = caught.position();
        tapOn(caught);
        // The card hangs in the claw now, but its point comes only within the next 0.6 seconds,
        // when the card is also back in its place.
        runSeconds(4.3);
        EXPECT_EQ(&game()->Clamp->object().child(0), &caught);
        EXPECT_EQ(game()->score(), points);
        runSeconds(0.6);
        EXPECT_EQ(caught.position(), place);
        EXPECT_GT(game()->clock.bar->value, 0.99f);
    }
    EXPECT_EQ(game()->Clamp->object().parent()->childCount(), 3);  // no stars are left behind

    const std::string asked = equation();
    // Each mistake costs 12 of the 60 seconds, so the fifth ends the game.
    for (int mistakes = 1; mistakes <= 5; mistakes++) {
        EXPECT_TRUE(game()->asking());
        tapOn(card(false));
        tapButton("BtnSetting");
        tapButton("继续");
        tapOn(card(true));  // the cards stay locked
        runSeconds(3.9);
        EXPECT_NEAR(game()->clock.left, 60 - 12 * mistakes, 2);
        EXPECT_EQ(equation(), asked);
    }
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "20 历史最佳:20");
    EXPECT_EQ(LocalPrefs::GetInt("MathDoctor"), 20);
    EXPECT_EQ(GameStatic::GameTrainScore, "0");

    tapButton("再玩一次");
    runSeconds(59);
    EXPECT_TRUE(game()->asking());
    runSeconds(2);
    EXPECT_TRUE(shell()->overPage->shown());
}

}  // namespace
}  // namespace math::claw_quiz
