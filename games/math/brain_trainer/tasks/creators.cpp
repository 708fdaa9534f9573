/*
 * Draws the problems: operands, operators, the right result and the wrong choices. The usual order
 * is to draw freely, fit the operands to the operator, work out correctResult and only then ask
 * for wrong answers, which need that result. Kinds with two operands leave the fitting to
 * solvable(), while those with three do it step by step from the result so far. The two kinds that
 * ask for operators draw again while more than one choice fits.
 */
#include "games/math/brain_trainer/tasks/creators.h"

#include <algorithm>
#include <numeric>

#include "games/math/sums.h"

namespace math::brain_trainer {
namespace {
constexpr int wrongAnswers = 3;
constexpr int timesTable = 10;  // a larger number is multiplied and divided by one digit only
constexpr int largestDigit = 9;
constexpr int aboveOperand = 10, aboveHidden = 6, aboveSum = 10;  // bounds of the wrong answers
constexpr int aboveShiningSums = 54;
constexpr int largestLastFactor = 5;  // of two symbols, after a large first step
constexpr int smallestFirstOfThree = 5;
constexpr int largestRest = 49;  // that a product leaves of the number before it
constexpr int blue = 3;          // among the colour names

int anyUpTo(int largest) { return randomFromTo(1, largest); }
int anyDivisorOf(int value) { return pick(Secondary::SearchForIntegerDivisors(value)); }
// Up to 10 the drawn factor stays; 24 with 36 gets a new one from 1 to 9.
int factorFor(int number, int drawn) { return number > timesTable ? anyUpTo(largestDigit) : drawn; }
bool bindsTighter(std::string_view sign) { return sign == "x" || sign == "/"; }
std::string namedOperator(const Level& level) { return {pick(level.operators)}; }
std::string codedOperator(const Level& level) {
    return Secondary::CreateRandomOperator(level.maxOperatorCode);
}

// As a child works it out on paper: 7 / 2 is no 3.
double exactly(double first, char sign, double second) {
    return sign == '+'   ? first + second
           : sign == '-' ? first - second
           : sign == 'x' ? first * second
                         : first / second;
}
// The margin absorbs rounding in divisions. Infinity and NaN, which come from dividing by 0, never
// count as the same as a whole result.
bool same(double one, double other) { return std::abs(one - other) < 1e-6; }

Operation solvable(int first, std::string_view sign, int second) {
    return Secondary::CalculationAnCorrectionOperandsBasic(sign, first, second, timesTable);
}

Numbers groupOf(const Level& level) {
    // With a minimum of 4, a maximum of 9 and 2 here, 4 to 7 copies of primaryOperand are joined
    // by 2 copies of one digit. Taking ofSecond off the maximum first keeps the group within 9.
    const int ofSecond = level.numberDifferentOperandsOnScreen;
    const int primaryOperand = anyUpTo(level.maxValueOperand);
    Numbers numbers(randomFromTo(level.minOperandsOnScreen, level.maxOperandsOnScreen - ofSecond),
                    primaryOperand);
    numbers.insert(numbers.end(), ofSecond, anyUpTo(largestDigit));
    return Secondary::MixingIntArray(numbers);
}
}  // namespace

// Set correctResult before calling, as it is the value the wrong answers must not repeat.
void TaskCreator::drawWrongAnswers(int bound) {
    incorrectAnswers = Secondary::CreateRandomNumbersForWrongAnswer(wrongAnswers, bound, correctResult);
}

// ---- Two numbers

void TwoOperands::draw(const Level& level, std::string sign) {
    currentOperator = std::move(sign);
    const int first = anyUpTo(level.maxValueOperand), second = anyUpTo(level.maxValueOperand);
    // solvable() may change both numbers, so the fields take its values and not the draws. The
    // base constructor runs this, so derived constructors find operands and result ready.
    const Operation operation = solvable(first, currentOperator, second);
    firstOperand = operation.first;
    secondOperand = operation.second;
    correctResult = operation.result;
}

MACalculationTaskCreator::MACalculationTaskCreator(const Level& level)
    : TwoOperands(level, codedOperator(level)) {
    // Two operands of up to 20 can add up to 40, hence the doubled bound.
    drawWrongAnswers(2 * level.maxValueOperand);
}

MAMovingNumbersTaskCreator::MAMovingNumbersTaskCreator(const Level& level)
    : TwoOperands(level, namedOperator(level)) {
    drawWrongAnswers(level.maxValueOperand);
}

MAEquationTaskCreator::MAEquationTaskCreator(const Level& level) : TwoOperands(level, namedOperator(level)) {
    incorrectAnswers =
        Secondary::CreateRandomNumbersForWrongAnswer(2, firstOperand + aboveOperand, firstOperand);
    Answers = {firstOperand, secondOperand, incorrectAnswers[0], incorrectAnswers[1]};
}

MAChooseANumberTaskCreator::MAChooseANumberTaskCreator(const Level& level)
    : TwoOperands(level, namedOperator(level)), operandIndexForHide(anyUpTo(2)) {
    // With 12 and 5 and index 2, hidden() is 5 and the bound 11.
    incorrectAnswers =
        Secondary::CreateRandomNumbersForWrongAnswer(wrongAnswers, hidden() + aboveHidden, hidden());
}

MAChooseASymbolTaskCreator::MAChooseASymbolTaskCreator(const Level& level)
    : TwoOperands(level, codedOperator(level)) {
    // Exact division matters here: 3 - 2 is 1, and a division that drops its remainder would make
    // 3 / 2 fit as well. A pair such as 2 and 2 is drawn again, because 2 + 2 and 2 x 2 are both
    // 4.
    const auto fits = [this](char sign) {
        return same(exactly(firstOperand, sign, secondOperand), correctResult);
    };
    while (std::ranges::count_if(std::string_view("+-x/"), fits) > 1) draw(level, codedOperator(level));
    incorrectAnswers = Secondary::CreateRandomOperatorsForWrongAnswer(level.maxOperatorCode);
    // Cuts a longer list to three; a shorter one is filled up with 0, which is no operator code.
    incorrectAnswers.resize(wrongAnswers);
}

// ---- Three numbers

// Only one pair on the buttons may be right. No level has one whose second operator binds tighter, so working
// from the left is right.
MAChoose2SymbolsTaskCreator::MAChoose2SymbolsTaskCreator(const Level& level) {
    const auto fits = [this](std::string_view pair) {
        const double soFar = exactly(firstOperand, pair[0], secondOperand);
        return same(exactly(soFar, pair[1], thirdOperand), correctResult);
    };
    // With 5, 2 and 2, both +- and -+ give 5, so a level offering both pairs needs a new draw of
    // numbers and pair.
    do draw(level);
    while (std::ranges::count_if(level.pairs, fits) > 1);
}

void MAChoose2SymbolsTaskCreator::draw(const Level& level) {
    int &a = firstOperand, &b = secondOperand, &c = thirdOperand;
    for (int* operand : {&a, &b, &c}) *operand = anyUpTo(level.maxValueOperand);
    const std::string_view pair = pick(level.pairs);
    const std::string &left = firstOperatorString = pair.substr(0, 1),
                      &right = secondOperatorString = pair.substr(1);
    // The first operator is the tens digit: -+ becomes 21.
    operatorsCodes = 10 * Secondary::TranslateOperatorStringToOperatorCode(left) +
                     Secondary::TranslateOperatorStringToOperatorCode(right);

    // Keeps a subtraction from going below 0. For a division it also keeps b within 10 whenever a
    // is, since factorFor() then leaves b alone.
    if ((left == "-" || left == "/") && a < b) std::swap(a, b);
    if (left == "x" && b > timesTable) b = randomFromTo(0, timesTable);
    if (left == "/") {
        b = factorFor(a, b);
        // Makes the division come out even: 12 with divisor 3 becomes 36 / 3, and the result is
        // the former a.
        a *= b;
    }
    const int soFar = calculate(a, left, b);

    if (right == "-" && c > soFar) c = randomFromTo(0, c - soFar);
    // The redraw may still be too large: 12 against 3 is drawn from 0 to 9, and a 7 would leave
    // less than nothing.
    if (right == "-" && c > soFar) c = 0;
    if (right == "x" && soFar > timesTable) c = randomFromTo(0, largestLastFactor);
    if (right == "/") c = anyDivisorOf(soFar);
    correctResult = calculate(soFar, right, c);
}

MAThreeNumbersTaskCreator::MAThreeNumbersTaskCreator(const Level& level) {
    firstOperand = randomFromTo(smallestFirstOfThree, level.maxValueOperand);
    secondOperand = anyUpTo(level.maxValueOperand);
    thirdOperand = anyUpTo(level.maxValueOperand);
    firstOperatorString = namedOperator(level);
    secondOperatorString = namedOperator(level);
    // Only + or - followed by x or / needs the right pair first, as in 20 - 3 x 4. Both helpers
    // also change the operands, so operands and operators must be drawn before.
    const bool rightFirst = !bindsTighter(firstOperatorString) && bindsTighter(secondOperatorString);
    correctResult = rightFirst ? fromTheRight() : fromTheLeft();
    drawWrongAnswers(level.maxValueOperand);
}

int MAThreeNumbersTaskCreator::fromTheLeft() {
    // The first operand is at least 5, so this range is never empty: 8 - 15 gets a second operand
    // from 1 to 7.
    if (firstOperatorString == "-" && secondOperand > firstOperand) secondOperand = anyUpTo(firstOperand - 1);
    const auto [soFar, first, second] = solvable(firstOperand, firstOperatorString, secondOperand);
    firstOperand = first;
    secondOperand = second;

    if (secondOperatorString == "-" && thirdOperand > soFar)
        thirdOperand = soFar == 0 ? 0 : anyUpTo(soFar - 1);
    if (secondOperatorString == "x") thirdOperand = factorFor(soFar, thirdOperand);
    if (secondOperatorString == "/") thirdOperand = anyDivisorOf(soFar);
    return calculate(soFar, secondOperatorString, thirdOperand);
}

int MAThreeNumbersTaskCreator::fromTheRight() {
    thirdOperand =
        secondOperatorString == "x" ? factorFor(secondOperand, thirdOperand) : anyDivisorOf(secondOperand);
    const int soFar = calculate(secondOperand, secondOperatorString, thirdOperand);

    // Raises the first operand instead of shrinking the product: 20 - 12 x 4 needs at least 48, so
    // it is drawn from 48 to 97, even past maxValueOperand.
    if (firstOperatorString == "-" && firstOperand < soFar)
        firstOperand = randomFromTo(soFar, soFar + largestRest);
    return calculate(firstOperand, firstOperatorString, soFar);
}

// ---- Numbers and pictures all over the board

MAColorfulNumbersTaskCreator::MAColorfulNumbersTaskCreator(const Level& level) {
    const Numbers drawn = Secondary::CreateRandomNumbersRange(level.differentColorsOnScreen, 0,
                                                              int(colorNames.size()) - 1, true);
    // Leaves out the first colour drawn, so that one is never asked for. It needs at least two
    // colours.
    auto anyButFirst = [&] { return drawn[anyUpTo(int(drawn.size()) - 1)]; };

    // A share is at least 1, also when nothing remains, so no colour stays without a number.
    std::array<int, colorNames.size()> counts{};
    // One number per colour is set aside first. With 12 numbers and 3 colours 9 remain, and shares
    // of 4, 3 and 2 give counts of 5, 4 and 3 where none is blue.
    int remaining = level.totalOperandsOnScreen - int(drawn.size()), share = 0;
    for (int color : drawn) {
        share = Secondary::CreateRandomNumbers(1, remaining, true)[0];
        counts[color] = color == blue ? share : share + 1;
        remaining -= share;
    }
    counts[anyButFirst()] += share;

    for (int color : drawn)
        numbers[color] = Secondary::CreateRandomNumbersRange(counts[color], 1, level.maxValueOperand, false);
    selectedColorForCountingIndex = anyButFirst();
    const Numbers& asked = numbers[selectedColorForCountingIndex];
    correctResult = std::accumulate(asked.begin(), asked.end(), 0);
    drawWrongAnswers(level.maxValueOperand);
}

MACountingPicturesTaskCreator::MACountingPicturesTaskCreator(const Level& level)
    : currentOperator(codedOperator(level)) {
    int &left = numberOfObjectsOnLeft, &right = numberOfObjectsOnRight;
    right = anyUpTo(level.maxValueObjOnSide);
    left = anyUpTo(level.maxValueObjOnSide);
    // Only the order is mended, not the counts: 3 - 8 becomes 8 - 3.
    if ((currentOperator == "-" || currentOperator == "/") && left < right) std::swap(left, right);
    correctResult = calculate(left, currentOperator, right);
    drawWrongAnswers(2 * level.maxValueObjOnSide);
}

// The sum must read operands, because numbers has been moved from by then.
Summands::Summands(Numbers numbers) : operands(std::move(numbers)) {
    correctResult = std::accumulate(operands.begin(), operands.end(), 0);
}

MAGroupCountingTaskCreator::MAGroupCountingTaskCreator(const Level& level) : Summands(groupOf(level)) {
    drawWrongAnswers(correctResult + aboveSum);
}

// A totalNumbers of 4 draws five different numbers, so maxValueOperand must be at least 5 for
// that.
MAFlashingNumbersTaskCreator::MAFlashingNumbersTaskCreator(const Level& level)
    : Summands(Secondary::CreateRandomNumbersRange(level.totalNumbers + 1, 1, level.maxValueOperand, true)) {
    drawWrongAnswers(correctResult + aboveSum);
}

MAShiningNumbersTaskCreator::MAShiningNumbersTaskCreator(const Level& level)
    : Summands(Secondary::CreateRandomNumbersRange(level.maxNumberSelectedCells, 1, largestDigit, true)) {
    // Different digits add up to 45 at most, which stays below this fixed bound.
    drawWrongAnswers(aboveShiningSums);
}

MAMinAndMaxTaskCreator::MAMinAndMaxTaskCreator(const Level& level)
    : numbers(Secondary::CreateRandomNumbers(4, level.maxValueOperand, true)),
      currentOperator(codedOperator(level)) {
    int low = std::ranges::min(numbers), high = std::ranges::max(numbers);
    // Two long factors are avoided by taking the smallest as the larger one: 14, 20, 35 and 60
    // give 14 times a digit.
    if (currentOperator == "x" && low > timesTable) {
        high = low;
        low = anyUpTo(largestDigit);
    } else if (currentOperator == "/") {
        // The divisor is settled before high is multiplied by it: 24 with 3 becomes 72 / 3.
        low = factorFor(high, low);
        high *= low;
    }
    if (bindsTighter(currentOperator)) {
        // The old middle numbers may lie outside the new extremes, so two are drawn strictly
        // between them. They may be equal, since 9 and 11 leave only 10.
        numbers = Secondary::CreateRandomNumbersRange(2, low + 1, high - 1, false);
        numbers.insert(numbers.end(), {low, high});
    }
    correctResult = calculate(high, currentOperator, low);
    drawWrongAnswers(level.maxValueOperand);
    // Shuffled last, because low and high may have just been added at the end.
    Secondary::MixingIntArray(numbers);
}

}  // namespace math::brain_trainer
