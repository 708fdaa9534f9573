#include "games/math/addition_subtraction/addition_subtraction.h"

#include "engine/base/format.h"
#include "games/kit/game_test.h"
#include "games/kit/test_play.h"

namespace math::addition_subtraction {
namespace {

bool holds(std::string equation, int range, int missing = 0) {
    if (size_t gap = equation.find('?'); gap != equation.npos) equation.replace(gap, 1, toText(missing));
    int left = -1, right = -1, result = -1;
    char sign = 0;
    std::sscanf(equation.c_str(), "%d %c %d = %d", &left, &sign, &right, &result);
    EXPECT_TRUE(std::min({left, right, result}) >= 0 && std::max({left, right, result}) <= range) << equation;
    return (sign == '+' ? left + right : left - right) == result;
}

TEST(AdditionSubtractionDraws, WhatIsTrueIsJudgedRightAndNothingElse) {
    seedRandom(1);
    for (int i = 0; i < 5000; i++) {
        const Question judged = ModeOne(10), gap = ModeTwo(20, 4);
        ASSERT_EQ(holds(judged.text, 10), judged.answer == 1) << judged.text;
        ASSERT_EQ(std::count(gap.cards.begin(), gap.cards.end(), gap.answer), 1);
        for (int card : gap.cards) ASSERT_EQ(holds(gap.text, 20, card), card == gap.answer) << gap.text;
    }
}

class AdditionSubtractionTest : public GameTest {
protected:
    Ref<AddAndSubGameManager> game() { return findOne<AddAndSubGameManager>(); }
    void answer(bool right) {
        if (game()->Game1->on())
            return tapButton(holds(game()->ArithmeticText->text, 10) == right ? "BtnRight" : "BtnWrong");
        for (auto& card : game()->AnswerTexts)
            if (holds(game()->ArithmeticText2->text, 20, std::stoi(card->text)) == right)
                return tapOn(card->object());
    }
};

TEST_F(AdditionSubtractionTest, SixOfTenWinInBothModes) {
    open("AddAndSub");
    for (auto [mode, seconds] : {std::pair{"UpToTen", 30}, {"UpToTwenty", 50}}) {
        tapButton(mode);
        for (int rightOnes : {6, 5}) {
            EXPECT_EQ(shell()->time->text, toText(seconds - 1));
            for (int i = 10; i > 0; i--) {
                EXPECT_TRUE(game()->running());
                answer(i <= rightOnes);  // the last one counts too
            }
            runSeconds(0.8);
            EXPECT_EQ(shell()->overScore->text, toText(10 * rightOnes));
            EXPECT_EQ(shell()->wonSign->shown(), rightOnes == 6);
            EXPECT_EQ(shell()->overBest->text, "历史最佳：60");
            tapButton("再玩一次");
        }
        runSeconds(seconds - 0.5);
        EXPECT_TRUE(game()->running());
        EXPECT_EQ(shell()->time->text, "0");
        runSeconds(1.5);
        EXPECT_TRUE(shell()->lostSign->shown());
        tapButton("BtnHome");
    }
}

}  // namespace
}  // namespace math::addition_subtraction
