#pragma once
// A placeholder puts the tasks of one kind on the screen. Only that of the level in play is switched on.
#include "engine/ui/text.h"
#include "games/math/brain_trainer/task_types.h"
#include "games/math/brain_trainer/tasks/creators.h"

namespace math::brain_trainer {

class MAGameManager;

// What the answer is: a number, an operator's code, or the code of two.
enum class ResponseDataType { integerType, stringType, doubleOperatorType };

struct Question {
    int correctAnswerForTask = 0;
    ResponseDataType currentResponseDataType = ResponseDataType::integerType;
    int numberOfCorrectAnswers = 1;  // taps; two give the numbers around the operator
    std::string currentOperator{};

    std::string written(int answer) const;  // as a button shows it
    bool solvedBy(std::string_view tapped) const { return tapped == written(correctAnswerForTask); }
    bool solvedBy(std::string_view first, std::string_view second) const;
};

class InterfacePlaceholder : public Component {
public:
    const TaskType& type;

    virtual void StartWork(const Level& level) = 0;  // shows a new task
    virtual void StopWork() {}                       // ends what goes on by itself
    virtual void clearScreen();                      // for the countdown
    virtual void ForEquationGame_SetValueOnScreen(int numberValue, const std::string& value) {}

protected:
    explicit InterfacePlaceholder(std::string_view key) : type(*findTaskType(key)) {}

    MAGameManager& gameManager() const;
    Object& screen() const;
    Text& label() const { return *screen().getBelow<Text>(true); }  // the first on it

    void offer(const Question& question, Numbers answers) const;     // all four, in any order
    void offerAmong(const Question& question, Numbers wrong) const;  // and the right one
    void offer(const TaskCreator& task) const;
};

// On the object of all thirteen.
class MAInterfacePlaceholderManager : public Component {
public:
    InterfacePlaceholder& of(std::string_view key) const;
    void DisableAllPlaceholders() const;
    FIELDS()
};

}  // namespace math::brain_trainer
