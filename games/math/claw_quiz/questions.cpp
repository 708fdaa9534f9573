/*
 * Draws the claw's equations and the numbers for its cards. CreateQuestion calls draw until isFair
 * accepts an equation that differs from the previous one, so draw may overshoot and leave the
 * limits to isFair. Operators travel as ints in the order of Operator, which symbols has to share.
 */
#include "games/math/claw_quiz/questions.h"

#include "games/kit/quiz_draws.h"
#include "games/math/sums.h"

namespace math::claw_quiz {
namespace {
constexpr const char* symbols[] = {"+", "-", "x", "÷"};
constexpr int cards = 4;

// The level must be at least 1 for its logarithm. At level 8 reach is 2 and least is 1, so a
// subtraction takes 2 to 6 from a number that is 1 to 8 greater.
Equation draw(int level, int operateur) {
    const int reach = int(std::log(level)), least = reach / 2;  // the numbers grow ever more slowly
    if (operateur == minus) {
        const int second = randomFromTo(least + 1, reach + 4);
        const int first = randomFromTo(second + least, second + 2 * reach + 4);
        return {first, minus, second, first - second};
    }
    if (operateur == divided) {
        // Starting from the quotient leaves no remainder: level 4 gives 3 times 4 to 6, so 12, 15
        // or 18 is divided.
        const int quotient = randomFromTo(reach + 2, 2 * reach + 1);
        const int second = randomFromTo(level / 2 + 2, level + 2);
        return {quotient * second, divided, second, quotient};
    }
    const int first = randomFromTo(least + 1, 2 * reach + 4), second = randomFromTo(least + 1, 2 * reach + 4);
    return {first, operateur, second, operateur == plus ? first + second : first * second};
}

bool isFair(const Equation& equation, int level) {
    const auto [first, operateur, second, result] = equation;
    const int largest = level <= 2 ? 9 : level <= 4 ? 50 : 99;
    const int smallest = operateur == times || operateur == divided ? 2 : 1;
    if (result > largest || std::min({first, second, result}) < smallest) return false;
    if (operateur == plus || operateur == times) return first * second != first + second;
    // Whole division makes this strict: 4 - 2 is refused, but so is 3 - 2, as 3 / 2 is cut to 1.
    // The check for the smallest number has to come first, since it keeps a zero from dividing.
    return first / second != first - second;
}
}  // namespace

std::string symbolOf(int operateur) {
    return operateur >= plus && operateur <= divided ? symbols[operateur] : "";
}

int valueOf(const std::string& card) {
    for (int operateur = plus; operateur <= divided; operateur++)
        if (card == symbols[operateur]) return operateur;
    return std::atoi(card.c_str());
}

int ChooseOperator(int level) {
    return randomFromTo(plus, level == 1 ? minus : level <= 3 ? times : divided);
}

Equation CreateQuestion(int level, int operateur, const Equation& previous) {
    Equation equation;
    do equation = draw(level, operateur);
    while (!isFair(equation, level) || equation == previous);
    return equation;
}

std::vector<int> numbersToOffer(int right) {
    // For 1 the range is 1 to 4, just enough for four different cards.
    auto numbers = drawDistinct(cards, [&] { return randomFromTo(1, 2 * right + 2); }, {right});
    std::sort(numbers.begin(), numbers.end());
    return numbers;
}

}  // namespace math::claw_quiz
