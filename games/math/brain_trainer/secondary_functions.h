#pragma once
// The draws and the operators that all kinds of task share. Every range includes both of its ends.
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/color.h"

namespace math::brain_trainer {

using Numbers = std::vector<int>;

// Two numbers and what an operator makes of them.
struct Operation {
    int result = 0, first = 0, second = 0;
};

struct MASecondaryFunctions {
    static Color GetColorForGame(std::string_view colorName);  // red, if it knows no such name
    static Numbers& MixingIntArray(Numbers& incomingData);

    // Operators are coded 1 to 4: + - x /. The two digits of a double code are two of them.
    static std::string TranslateOperatorCodeToOperatorString(int operatorCode);
    static int TranslateOperatorStringToOperatorCode(std::string_view operatorString);
    static std::string TranslateDoubleOperatorCodeToString(int doubleOperatorCode);
    static std::string CreateRandomOperator(int maxOperatorCode);
    static Numbers CreateRandomOperatorsForWrongAnswer(int numberOperators);

    // Values that need not differ are drawn one by one here,
    static Numbers CreateRandomNumbersRange(int numberOfElements, int minValue, int maxValue,
                                            bool differentValues);
    // and here they are all the same one. From 1 up.
    static Numbers CreateRandomNumbers(int numberOfElements, int maxValueOperand, bool differentValues);
    static Numbers CreateRandomNumbersForWrongAnswer(int numberOfValues, int maxValue, int notRepeatValue);
    static bool CoincidenceCheck(int value, const Numbers& valueArray, int notRepeatValue);
    static Numbers SearchForIntegerDivisors(int value);  // from 2 up; 1 alone where there is none

    // Changes the two numbers until a child can do it: nothing below 0, no remainder, no two long factors.
    static Operation CalculationAnCorrectionOperandsBasic(std::string_view operatorSymbol, int firstValue,
                                                          int secondValue, int maxValueForCorrection);
};
using Secondary = MASecondaryFunctions;

// As it stands. A division drops its remainder, and one by 0 gives 0.
int calculate(int first, std::string_view operatorSymbol, int second);

}  // namespace math::brain_trainer
