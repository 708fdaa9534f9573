#include "games/math/brain_trainer/secondary_functions.h"

#include <algorithm>
#include <numeric>

#include "games/kit/holds.h"
#include "games/math/sums.h"

namespace math::brain_trainer {
namespace {
constexpr std::string_view operatorSigns = "+-x/";
constexpr int triesForNumber = 100, triesForWrongAnswer = 200;
constexpr int nearSmallAnswer = 5, nearLargeAnswer = 9;  // how far off a wrong answer may be
constexpr int smallestLargeAnswer = 10;
constexpr int narrowestRange = 5;  // to draw wrong answers from

constexpr std::pair<std::string_view, unsigned> colors[] = {
    {"red", 0xED1B23},    {"blue", 0x52D4FF},      {"green", 0x4BFF3C},
    {"yellow", 0xFFDD15}, {"dark blue", 0x045C90}, {"dark blue bg", 0x082945}};

// Places that are still to be filled hold 0, so 0 is never drawn. Where nothing new turns up, 1 stands in.
Numbers drawDifferent(int count, int lowest, int highest, int never, int tries) {
    Numbers values(count);
    for (int& value : values) {
        int found = 1;
        for (int i = 0; i < tries; i++) {
            const int drawn = randomFromTo(lowest, highest);
            if (Secondary::CoincidenceCheck(drawn, values, never)) continue;
            found = drawn;
            break;
        }
        value = found;
    }
    return values;
}
}  // namespace

Color Secondary::GetColorForGame(std::string_view colorName) {
    for (const auto& [name, rgb] : colors)
        if (name == colorName) return Color::hex(rgb);
    return Color::hex(colors[0].second);
}

Numbers& Secondary::MixingIntArray(Numbers& incomingData) { return incomingData = shuffled(incomingData); }

std::string Secondary::TranslateOperatorCodeToOperatorString(int operatorCode) {
    const bool known = operatorCode >= 1 && operatorCode <= int(operatorSigns.size());
    return {operatorSigns[known ? operatorCode - 1 : 0]};
}

int Secondary::TranslateOperatorStringToOperatorCode(std::string_view operatorString) {
    const size_t place = operatorSigns.find(operatorString);
    return operatorString.size() == 1 && place != operatorSigns.npos ? int(place) + 1 : 1;
}

std::string Secondary::TranslateDoubleOperatorCodeToString(int doubleOperatorCode) {
    return TranslateOperatorCodeToOperatorString(doubleOperatorCode / 10) +
           TranslateOperatorCodeToOperatorString(doubleOperatorCode % 10);
}

std::string Secondary::CreateRandomOperator(int maxOperatorCode) {
    return TranslateOperatorCodeToOperatorString(randomFromTo(1, maxOperatorCode));
}

Numbers Secondary::CreateRandomOperatorsForWrongAnswer(int numberOperators) {
    return numberOperators == 2 ? Numbers{1, 1, 2, 2} : Numbers{1, 2, 3, 4};
}

Numbers Secondary::CreateRandomNumbersRange(int numberOfElements, int minValue, int maxValue,
                                            bool differentValues) {
    if (differentValues) {
        Numbers pool(maxValue - minValue + 1);
        std::iota(pool.begin(), pool.end(), minValue);
        return pickDistinct(std::move(pool), numberOfElements);
    }
    Numbers values(numberOfElements);
    for (int& value : values) value = randomFromTo(minValue, maxValue);
    return values;
}

Numbers Secondary::CreateRandomNumbers(int numberOfElements, int maxValueOperand, bool differentValues) {
    if (numberOfElements == 0) return {1};
    if (!differentValues) return Numbers(numberOfElements, randomFromTo(1, maxValueOperand));
    return drawDifferent(numberOfElements, 1, maxValueOperand, -1, triesForNumber);
}

Numbers Secondary::CreateRandomNumbersForWrongAnswer(int numberOfValues, int maxValue, int notRepeatValue) {
    const int right = notRepeatValue;
    const int cap = right > maxValue ? maxValue * maxValue : maxValue;
    const int near = right < smallestLargeAnswer ? nearSmallAnswer : nearLargeAnswer;
    const int low = std::max(right - near, 0);
    const int high = std::min(std::max(right + near, smallestLargeAnswer), cap) + (right == 0 ? 1 : 0);
    if (high - low >= narrowestRange)
        return drawDifferent(numberOfValues, low, high, right, triesForWrongAnswer);

    Numbers values(numberOfValues);
    for (int place = 0; place < numberOfValues; place += 2) values[place] = place;
    return values;
}

bool Secondary::CoincidenceCheck(int value, const Numbers& valueArray, int notRepeatValue) {
    return value == notRepeatValue || holds(valueArray, value);
}

Numbers Secondary::SearchForIntegerDivisors(int value) {
    Numbers divisors;
    for (int divisor = 2; divisor <= value; divisor++)
        if (value % divisor == 0) divisors.push_back(divisor);
    return divisors.empty() ? Numbers{1} : divisors;
}

Operation Secondary::CalculationAnCorrectionOperandsBasic(std::string_view operatorSymbol, int firstValue,
                                                          int secondValue, int maxValueForCorrection) {
    if ((operatorSymbol == "x" || operatorSymbol == "/") && firstValue > maxValueForCorrection)
        secondValue = randomFromTo(1, maxValueForCorrection - 1);
    const int larger = std::max(firstValue, secondValue), smaller = std::min(firstValue, secondValue);
    if (operatorSymbol == "-") return {larger - smaller, larger, smaller};
    if (operatorSymbol == "/") return {larger, larger * smaller, smaller};
    return {calculate(firstValue, operatorSymbol, secondValue), firstValue, secondValue};
}

int calculate(int first, std::string_view operatorSymbol, int second) {
    if (operatorSymbol == "-") return first - second;
    if (operatorSymbol == "x") return first * second;
    if (operatorSymbol == "/") return second == 0 ? 0 : first / second;
    return first + second;
}

}  // namespace math::brain_trainer
