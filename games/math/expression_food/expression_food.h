#pragma once
// A sum on the left, food on the right. The child taps the side that is worth more; one mistake ends the
// game.
#include "engine/ui/button.h"
#include "games/kit/quiz.h"
#include "games/math/sums.h"

namespace math::expression_food {

struct Comparison {
    PlusOrMinus expression;
    int foods = 0;

    int larger() const { return expression.result() > foods ? 1 : -1; }  // 1: the expression
    static Comparison draw();                                            // never equal
};

class SymbolicNumberAnim : public Component {
public:
    std::vector<Picture> SymbolicFailNumbers;  // 0 to 10
    std::vector<Picture> SymbolicWinNumbers;   // two frames for each

    void ShowFailNum(int number, Image& image);
    Routine ShowWinNum(int number, Ref<Image> image);  // until it is stopped
    FIELDS(SymbolicFailNumbers, SymbolicWinNumbers)
};

class SymbolicGameManager : public QuizGame {
public:
    Ref<Text> LeftExpressionText;
    Ref<OpacityGroup> ExpressionLeft, ExpressionRight;
    Ref<Image> FoodImage;
    std::vector<Picture> Foods;
    Ref<Object> VS, SmokeLeft, SmokeRight;
    std::vector<Ref<Image>> Numbers;  // still ones left and right, blinking ones left and right
    Ref<Button> BtnSetting;
    std::vector<Ref<VerdictMark>> marks;  // left and right
    std::vector<Sound> Clips;             // ready, right, three for the numbers, two for the end

    Comparison asked;

    void BtnSelectAnswer(int i);

    void begin(int) override;
    FIELDS_OF(QuizGame, LeftExpressionText, ExpressionLeft, ExpressionRight, FoodImage, Foods, VS, SmokeLeft,
              SmokeRight, Numbers, BtnSetting, marks, Clips, BtnSelectAnswer)

private:
    void RandomExpression();
    Routine reveal();
    Tween fadeSides(float alpha, float seconds, Ease ease);

    float _totalTime = 20;
};

}  // namespace math::expression_food
