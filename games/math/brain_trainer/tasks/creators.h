#pragma once
// The thirteen kinds of task without their screens. Each is drawn whole by its constructor.
#include "games/math/brain_trainer/secondary_functions.h"
#include "games/math/brain_trainer/tasks/levels.h"

namespace math::brain_trainer {

struct TaskCreator {
    int correctResult = 0;
    Numbers incorrectAnswers;

protected:
    void drawWrongAnswers(int bound);  // three, near the result
};

// Two numbers and an operator, with a whole result that is not below 0.
struct TwoOperands : TaskCreator {
    int firstOperand = 0, secondOperand = 0;
    std::string currentOperator;

protected:
    TwoOperands(const Level& level, std::string sign) { draw(level, std::move(sign)); }
    void draw(const Level& level, std::string sign);
};

struct MACalculationTaskCreator : TwoOperands {
    explicit MACalculationTaskCreator(const Level& level);
};

struct MAMovingNumbersTaskCreator : TwoOperands {
    explicit MAMovingNumbersTaskCreator(const Level& level);
};

struct MAEquationTaskCreator : TwoOperands {
    Numbers Answers;  // both operands and two others
    explicit MAEquationTaskCreator(const Level& level);
};

struct MAChooseANumberTaskCreator : TwoOperands {
    int operandIndexForHide;  // 1 or 2
    int hidden() const { return operandIndexForHide == 1 ? firstOperand : secondOperand; }
    explicit MAChooseANumberTaskCreator(const Level& level);
};

// Its other answers are operator codes.
struct MAChooseASymbolTaskCreator : TwoOperands {
    explicit MAChooseASymbolTaskCreator(const Level& level);
};

struct ThreeOperands : TaskCreator {
    int firstOperand = 0, secondOperand = 0, thirdOperand = 0;
    std::string firstOperatorString, secondOperatorString;
};

// Has no wrong answers of its own: the level's other pairs are.
struct MAChoose2SymbolsTaskCreator : ThreeOperands {
    int operatorsCodes = 0;
    explicit MAChoose2SymbolsTaskCreator(const Level& level);

private:
    void draw(const Level& level);
};

struct MAThreeNumbersTaskCreator : ThreeOperands {
    explicit MAThreeNumbersTaskCreator(const Level& level);

private:
    int fromTheLeft();
    int fromTheRight();
};

struct MAColorfulNumbersTaskCreator : TaskCreator {
    static constexpr std::array<std::string_view, 4> colorNames = {"red", "yellow", "green", "blue"};
    std::array<Numbers, 4> numbers;  // in each of these colours
    int selectedColorForCountingIndex = 0;
    explicit MAColorfulNumbersTaskCreator(const Level& level);
};

struct MACountingPicturesTaskCreator : TaskCreator {
    int numberOfObjectsOnLeft = 0, numberOfObjectsOnRight = 0;
    std::string currentOperator;
    explicit MACountingPicturesTaskCreator(const Level& level);
};

// ---- Numbers that are all to be added up

struct Summands : TaskCreator {
    Numbers operands;

protected:
    explicit Summands(Numbers numbers);
};

struct MAGroupCountingTaskCreator : Summands {
    explicit MAGroupCountingTaskCreator(const Level& level);
};

struct MAFlashingNumbersTaskCreator : Summands {
    explicit MAFlashingNumbersTaskCreator(const Level& level);
};

struct MAShiningNumbersTaskCreator : Summands {
    explicit MAShiningNumbersTaskCreator(const Level& level);
};

// The largest of four numbers with the smallest.
struct MAMinAndMaxTaskCreator : TaskCreator {
    Numbers numbers;
    std::string currentOperator;
    explicit MAMinAndMaxTaskCreator(const Level& level);
};

}  // namespace math::brain_trainer
