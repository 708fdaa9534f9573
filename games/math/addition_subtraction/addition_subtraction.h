#pragma once
// Ten sums against the clock: up to 10 the child says right or wrong, up to 20 it picks the missing number.
#include "games/kit/quiz.h"

namespace math::addition_subtraction {

struct Question {
    std::string text;
    int answer = 0;          // right or wrong: 1 or 0
    std::vector<int> cards;  // for a missing number; wrong ones may be alike
};
Question ModeOne(int range);
Question ModeTwo(int range, int cards);

class AddAndSubGameManager : public QuizGame {
public:
    int _increaseScore = 1;
    Ref<Object> Game1, Game2;
    Ref<Text> ArithmeticText, ArithmeticText2;
    std::vector<Ref<Text>> AnswerTexts;
    Sound CorrectSound, WrongSound;
    Ref<VerdictMark> mark;

    Question question;

    void StartGame(int i);
    void CheckAnswer(int answer);
    void BtnSelectAnswer(Ref<Text> text);

    void begin(int mode) override;
    void timeIsUp() override { GameOver(); }
    FIELDS_OF(QuizGame, _increaseScore, Game1, Game2, ArithmeticText, ArithmeticText2, AnswerTexts,
              CorrectSound, WrongSound, mark, StartGame, CheckAnswer, BtnSelectAnswer)

private:
    void SpawnExpression();
    void GameOver();

    int _currentExpression = 0;  // the mode
    int _expressionNum = 0;      // questions so far
};

}  // namespace math::addition_subtraction
