#include "games/math/addition_subtraction/addition_subtraction.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"
#include "games/math/sums.h"

namespace math::addition_subtraction {
namespace {
struct Mode {
    float seconds;
    int range;
};
constexpr Mode modes[] = {{30, 10}, {50, 20}};
constexpr int questions = 10;
constexpr int passMark = 60;
constexpr float markTime = 0.7f;  // short, since the next question is there already

// One from below the answer and one from above it add up to anything but the answer.
int wrongCard(int answer, int range) {
    const int below = answer == 0 ? 0 : randomFromTo(0, answer - 1);
    const int above = answer == range ? range + 1 : randomFromTo(answer + 1, range);
    return (below + above) % (range + 1);
}
}  // namespace

Question ModeOne(int range) {
    const auto sum = PlusOrMinus::within(range);
    const int shown = randomChance(0.5f) ? sum.result() : randomFromTo(0, range);
    return {
        formatText("{0} {1} {2} = {3}", sum.left, sum.sign(), sum.right, shown), shown == sum.result(), {}};
}

Question ModeTwo(int range, int cards) {
    const auto sum = PlusOrMinus::within(range);
    Question question = pick<Question>({
        {formatText("? {0} {1} = {2}", sum.sign(), sum.right, sum.result()), sum.left, {}},
        {formatText("{0} {1} ? = {2}", sum.left, sum.sign(), sum.result()), sum.right, {}},
        {formatText("{0} {1} {2} = ?", sum.left, sum.sign(), sum.right), sum.result(), {}},
    });
    const int right = randomInt(0, cards);
    for (int i = 0; i < cards; i++)
        question.cards.push_back(i == right ? question.answer : wrongCard(question.answer, range));
    return question;
}

void AddAndSubGameManager::StartGame(int i) { shell().choose(i); }

void AddAndSubGameManager::begin(int mode) {
    _currentExpression = mode;
    _expressionNum = 0;
    Game1->setOn(mode == 0);
    Game2->setOn(mode == 1);
    mark->hide();
    startQuiz(modes[mode].seconds);
    SpawnExpression();
}

void AddAndSubGameManager::SpawnExpression() {
    if (++_expressionNum > questions) return GameOver();
    const int range = modes[_currentExpression].range;
    question = _currentExpression == 0 ? ModeOne(range) : ModeTwo(range, int(AnswerTexts.size()));
    for (size_t i = 0; i < question.cards.size(); i++) AnswerTexts[i]->text = toText(question.cards[i]);

    Text& label = *(_currentExpression == 0 ? ArithmeticText : ArithmeticText2);
    label.text = question.text;
    label.object().setOn(false);  // it pops up, so that the same sum twice is seen as a new one
    label.object().setOn(true);
}

void AddAndSubGameManager::CheckAnswer(int answer) {
    if (!asking()) return;
    const bool isRight = answer == question.answer;
    if (isRight) setScore(score() + _increaseScore);
    playOnce(isRight ? CorrectSound : WrongSound);
    mark->show(isRight, markTime);
    SpawnExpression();
}

void AddAndSubGameManager::BtnSelectAnswer(Ref<Text> text) { CheckAnswer(std::atoi(text->text.c_str())); }

void AddAndSubGameManager::GameOver() { end(score(), score() >= passMark); }

}  // namespace math::addition_subtraction
