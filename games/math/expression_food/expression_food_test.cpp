/*
 * Checks many drawn comparisons, then plays sixteen right rounds and a wrong one. The player finds
 * the larger side from the text and the food on the screen, and the game's own Comparison serves
 * only to check the numbers in the reveal. The waits follow the lengths of the fades, the smoke
 * and the numbers, so they must change along with those.
 */
#include "games/math/expression_food/expression_food.h"

#include "engine/base/format.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::expression_food {
namespace {

TEST(ExpressionFoodDraws, TheSidesDifferAndEachHasAPicture) {
    seedRandom(1);
    for (int i = 0; i < 5000; i++) {
        const auto [sum, foods] = Comparison::draw();
        ASSERT_NE(sum.result(), foods);
        ASSERT_TRUE(sum.result() >= 0 && sum.result() <= 10 && foods >= 1 && foods <= 10);
    }
}

class ExpressionFoodTest : public GameTest {
protected:
    Ref<SymbolicGameManager> game() { return findOne<SymbolicGameManager>(); }
    // By what is on the screen.
    Object& side(bool larger) {
        int left = 0, right = 0;
        // %d takes the sign along: "7-3" gives 7 and -3, so adding is right for sums and
        // differences.
        std::sscanf(game()->LeftExpressionText->text.c_str(), "%d%d", &left, &right);
        Object& foods = game()->ExpressionRight->object();
        return (left + right > foods.childCount()) == larger ? game()->ExpressionLeft->object() : foods;
    }
};

TEST_F(ExpressionFoodTest, RightTapsRevealTheNumbersAndAWrongOneEndsTheGame) {
    open("Symbolic");  // the host's flag doesn't start it
    tapButton("开始");
    tapOn(side(false));  // nothing counts while the sides fade in
    for (int points = 0; points < 80; points += 5) {
        runSeconds(1);
        EXPECT_EQ(shell()->time->text, points < 75 ? "20" : "15");
        const Comparison asked = game()->asked;
        tapOn(side(true));
        tapOn(side(false));
        // Fade and smoke take 0.9 seconds together, so the numbers are out and the blinking one is
        // in its second frame.
        runSeconds(1.5);
        // The still number is on the other side, at 3 - winner: blinking left is 2, still right is
        // 1.
        const int winner = asked.larger() == 1 ? 2 : 3,
                  value = std::max(asked.expression.result(), asked.foods);
        for (int i = 0; i < 4; i++)
            EXPECT_EQ(game()->Numbers[i]->object().on(), i == winner || i == 3 - winner);
        EXPECT_EQ(game()->Numbers[winner]->picture,
                  findPicture(formatText("expression_food/more-{}-up", value)));
        EXPECT_FALSE(game()->BtnSetting->usable);
        runSeconds(1.9);
    }
    runSeconds(1);
    tapOn(side(false));
    EXPECT_TRUE(game()->marks[0]->wrong->shown() || game()->marks[1]->wrong->shown());
    runSeconds(1.1);
    EXPECT_EQ(shell()->overScore->text + " " + shell()->overBest->text, "80 历史最佳：80");
    EXPECT_EQ(LocalPrefs::GetInt("SymbolicHistory"), 80);

    tapButton("再玩一次");
    // Still asking after 20 seconds, so the new game hasn't kept the 15 seconds of the last one.
    runSeconds(20);
    EXPECT_TRUE(game()->asking());
    runSeconds(2);
    EXPECT_TRUE(shell()->overPage->shown());
}

}  // namespace
}  // namespace math::expression_food
