/*
 * Runs the rounds in which a sum is weighed against a heap of food. RandomExpression sets up a
 * round and fades it in, BtnSelectAnswer judges the tap, and after a right one reveal hides both
 * sides, shows their values as numbers and calls RandomExpression again. The game is busy through
 * both fades and the reveal, so taps count only while the sides are fully there. A wrong tap
 * leaves this circle at once.
 */
#include "games/math/expression_food/expression_food.h"

#include "engine/base/format.h"
#include "games/kit/game_shell.h"

namespace math::expression_food {
namespace {
constexpr int largest = 10;
constexpr int foodsInRow = 5;  // as on a hand
constexpr int pointsForRound = 5;
constexpr int hurryScore = 75;
constexpr float hurryTime = 15;
constexpr float fadeIn = 0.8f, fadeOut = 0.6f, smokeTime = 0.3f, numbersTime = 2.5f, blinkTime = 0.5f;
// Clips needs seven sounds in this order: 2 to 4 go with the numbers, 5 and 6 with the end.
enum Clip { ready, rightTap, firstReveal, lastReveal = 4, firstOver, lastOver };
enum Number { stillLeft, stillRight, blinkingLeft, blinkingRight };
}  // namespace

Comparison Comparison::draw() {
    Comparison drawn;
    // larger() would name the food if both sides were equal, so such draws are thrown away.
    do drawn = {PlusOrMinus::within(largest), randomFromTo(1, largest)};
    while (drawn.expression.result() == drawn.foods);
    return drawn;
}

void SymbolicGameManager::begin(int) {
    shell().overSound = Clips[randomFromTo(firstOver, lastOver)];
    startQuiz(_totalTime);
    RandomExpression();
}

void SymbolicGameManager::RandomExpression() {
    VS->setOn(false);  // it pops up anew
    VS->setOn(true);
    clock.refill(_totalTime);

    asked = Comparison::draw();
    const PlusOrMinus& sum = asked.expression;
    LeftExpressionText->text = formatText("{0}{1}{2}", sum.left, sum.sign(), sum.right);
    FoodImage->picture = pick(Foods);
    for (auto& food : ExpressionRight->object().children()) destroyNow(food);
    for (int i = 0; i < asked.foods; i++) copy(FoodImage, Ref<Object>(ExpressionRight->object()));
    // Seven foods stand as five and two, three foods in a single row.
    ExpressionRight->get<Grid>()->columns = std::min(asked.foods, foodsInRow);

    busyWith(fadeSides(1, fadeIn, Ease::InCirc).then(*this, [this] {
        playOnce(Clips[ready]);
        BtnSetting->usable = true;
    }));
}

Tween SymbolicGameManager::fadeSides(float alpha, float seconds, Ease ease) {
    return sequence(*this)
        .add(change(*ExpressionLeft, ExpressionLeft->alpha, alpha, seconds).ease(ease))
        .with(change(*ExpressionRight, ExpressionRight->alpha, alpha, seconds).ease(ease));
}

// i is 1 for the expression and -1 for the food, as larger() gives it.
void SymbolicGameManager::BtnSelectAnswer(int i) {
    if (!asking()) return;
    if (i != asked.larger()) {
        marks[i == 1 ? 0 : 1]->show(false);
        return finish();
    }
    playOnce(Clips[rightTap]);
    setScore(score() + pointsForRound);
    // The score climbs in fives, so it can't skip 75. The new time has to be set before the
    // reveal, whose RandomExpression fills the clock with it: the sixteenth question is the first
    // with 15 seconds.
    if (score() == hurryScore) _totalTime = hurryTime;
    busyWith(reveal());
}

Routine SymbolicGameManager::reveal() {
    BtnSetting->usable = false;
    co_await fadeSides(0, fadeOut, Ease::InQuart);
    for (auto& smoke : {SmokeLeft, SmokeRight}) smoke->setOn(true);
    co_await realSeconds(smokeTime);

    playOnce(Clips[randomFromTo(firstReveal, lastReveal)]);
    // With 3+4 against 5 foods, the 7 blinks on the left in Numbers[2] and the 5 stands still on
    // the right in Numbers[1]. Both values come from asked, so they must be read before
    // RandomExpression draws anew.
    const bool leftWins = asked.larger() == 1;
    const int sum = asked.expression.result();
    SymbolicNumberAnim& pictures = *get<SymbolicNumberAnim>();
    pictures.ShowFailNum(std::min(sum, asked.foods), *Numbers[leftWins ? stillRight : stillLeft]);
    const Routine blinking = round.add(
        pictures.ShowWinNum(std::max(sum, asked.foods), Numbers[leftWins ? blinkingLeft : blinkingRight]));
    for (auto& smoke : {SmokeLeft, SmokeRight}) smoke->setOn(false);
    co_await realSeconds(numbersTime);

    RandomExpression();
    // ShowWinNum loops without end and would go on changing its picture behind the next round.
    blinking.stop();
    for (auto& number : Numbers) number->object().setOn(false);
}

// ---- The numbers

void SymbolicNumberAnim::ShowFailNum(int number, Image& image) {
    image.picture = SymbolicFailNumbers[number];
    image.object().setOn(true);
}

Routine SymbolicNumberAnim::ShowWinNum(int number, Ref<Image> image) {
    image->object().setOn(true);
    for (int frame = 0;; frame = 1 - frame) {
        // The two frames of a number lie side by side: 7 has 14 and 15.
        image->picture = SymbolicWinNumbers[2 * number + frame];
        co_await seconds(blinkTime);
    }
}

}  // namespace math::expression_food
