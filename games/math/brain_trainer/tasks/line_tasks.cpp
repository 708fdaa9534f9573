// The tasks that are one line of text.
#include "engine/base/text.h"
#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {

// Writes a task as one formatted line on the label. The classes below differ in the line they take
// from the text resource, the values they put in, and what counts as the answer.
class LinePlaceholder : public InterfacePlaceholder {
protected:
    using InterfacePlaceholder::InterfacePlaceholder;

    const TaskLines& lines() const { return gameManager().txtResourceForGame.lines; }

    // Values fill the line by position, so their order in a call has to match the line in the text
    // resource.
    template <class... Values>
    void write(const std::string& line, const Values&... values) const {
        label().text = formatText(line, values...);
        label().color = Color::white;  // flashing numbers leave it in one eye's colour
    }
};

class MACalculationInterfacePlaceholder : public LinePlaceholder {
public:
    MACalculationInterfacePlaceholder() : LinePlaceholder("Calculation") {}

    void StartWork(const Level& level) override {
        const MACalculationTaskCreator task(level);
        write(lines().calculation, task.firstOperand, task.currentOperator, task.secondOperand);
        offer(task);
    }
    FIELDS()
};

// The operator and the result are given, and the player taps both operands. Any pair that gives
// the result is right: for a sum of 7, both 3 and 4 or 5 and 2 would do.
class MAEquationInterfacePlaceholder : public LinePlaceholder {
public:
    MAEquationInterfacePlaceholder() : LinePlaceholder("Equation") {}

    void StartWork(const Level& level) override {
        const MAEquationTaskCreator task(level);
        write(lines().equation, task.currentOperator, task.correctResult);
        // The task brings all four answers itself, so nothing is added to them. The operator goes
        // along because solvedBy works out the tapped pair with it.
        offer({.correctAnswerForTask = task.correctResult,
               .numberOfCorrectAnswers = 2,
               .currentOperator = task.currentOperator},
              task.Answers);
    }

    void ForEquationGame_SetValueOnScreen(int numberValue, const std::string& value) override {
        constexpr std::string_view blank = "[ ]";
        std::string& text = label().text;
        // Three characters from firstBlank on make way, whatever they are, so the first blank must
        // still be there. The second is looked up by its text, for which the first has to be
        // filled already.
        if (numberValue == 1) text.replace(lines().firstBlank, blank.size(), value);
        else text = replaced(text, blank, value);
    }
    FIELDS()
};

class MAChooseANumberInterfacePlaceholder : public LinePlaceholder {
public:
    MAChooseANumberInterfacePlaceholder() : LinePlaceholder("Choose a number") {}

    void StartWork(const Level& level) override {
        const MAChooseANumberTaskCreator task(level);
        if (task.operandIndexForHide == 1)
            write(lines().firstHidden, task.currentOperator, task.secondOperand, task.correctResult);
        else write(lines().secondHidden, task.firstOperand, task.currentOperator, task.correctResult);
        // What is hidden is asked for here, not the result, so offer(task) would not do.
        offerAmong({task.hidden()}, task.incorrectAnswers);
    }
    FIELDS()
};

class MAChooseASymbolInterfacePlaceholder : public LinePlaceholder {
public:
    MAChooseASymbolInterfacePlaceholder() : LinePlaceholder("Choose a symbol") {}

    void StartWork(const Level& level) override {
        const MAChooseASymbolTaskCreator task(level);
        write(lines().symbolHidden, task.firstOperand, task.secondOperand, task.correctResult);
        const int code = Secondary::TranslateOperatorStringToOperatorCode(task.currentOperator);
        // Answers travel as codes, the wrong ones too, and stringType has written turn each into
        // its symbol.
        offerAmong({code, ResponseDataType::stringType}, task.incorrectAnswers);
    }
    FIELDS()
};

class MAChoose2SymbolsInterfacePlaceholder : public LinePlaceholder {
public:
    MAChoose2SymbolsInterfacePlaceholder() : LinePlaceholder("Choose 2 symbols") {}

    // The pairs keep their buttons all through a level.
    void StartWork(const Level& level) override {
        const MAChoose2SymbolsTaskCreator task(level);
        write(lines().twoSymbolsHidden, task.firstOperand, task.secondOperand, task.thirdOperand,
              task.correctResult);
        std::array<std::string, 4> pairs;
        std::ranges::copy(level.pairs, pairs.begin());
        // Goes round offer, which would mix the buttons. A tap counts when its text equals the
        // written form of operatorsCodes, so one of the level's pairs has to match it.
        gameManager().ask({task.operatorsCodes, ResponseDataType::doubleOperatorType}, pairs);
    }
    FIELDS()
};

class MAThreeNumbersInterfacePlaceholder : public LinePlaceholder {
public:
    MAThreeNumbersInterfacePlaceholder() : LinePlaceholder("Three numbers") {}

    void StartWork(const Level& level) override {
        const MAThreeNumbersTaskCreator task(level);
        write(lines().threeNumbers, task.firstOperand, task.firstOperatorString, task.secondOperand,
              task.secondOperatorString, task.thirdOperand);
        offer(task);
    }
    FIELDS()
};

}  // namespace math::brain_trainer
