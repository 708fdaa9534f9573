/*
 * Turns the answers of a task into button texts and judges what is tapped. The forms of offer lead
 * into one another: a task becomes a question with its wrong answers, the right one joins them,
 * and the four are mixed, written and handed to the game manager. A single tap is judged by its
 * text, so button and check both rely on written.
 */
#include "games/math/brain_trainer/tasks/placeholder.h"

#include "engine/base/text.h"
#include "games/math/brain_trainer/brain_trainer.h"

namespace math::brain_trainer {

std::string Question::written(int answer) const {
    switch (currentResponseDataType) {
        case ResponseDataType::stringType:
            return Secondary::TranslateOperatorCodeToOperatorString(answer);
        case ResponseDataType::doubleOperatorType:
            return Secondary::TranslateDoubleOperatorCodeToString(answer);
        default:
            return toText(answer);
    }
}

bool Question::solvedBy(std::string_view first, std::string_view second) const {
    // Text that is no number counts as 0.
    const int left = parseInt(first).value_or(0), right = parseInt(second).value_or(0);
    if (currentOperator == "/" && right != 0 && left % right != 0) return false;  // 61 / 4 is not 15
    return calculate(left, currentOperator, right) == correctAnswerForTask;
}

void InterfacePlaceholder::clearScreen() {
    for (auto& text : screen().getAllBelow<Text>(true)) text->text = " ";
}

MAGameManager& InterfacePlaceholder::gameManager() const { return *object().getAbove<MAGameManager>(); }

Object& InterfacePlaceholder::screen() const { return *gameManager().parentScreen->find(type.screen); }

void InterfacePlaceholder::offer(const Question& question, Numbers answers) const {
    std::array<std::string, 4> texts;
    Secondary::MixingIntArray(answers);
    // Reads the first four, so offerAmong needs three wrong answers to go with the right one.
    for (size_t i = 0; i < texts.size(); i++) texts[i] = question.written(answers[i]);
    gameManager().ask(question, texts);
}

void InterfacePlaceholder::offerAmong(const Question& question, Numbers wrong) const {
    wrong.push_back(question.correctAnswerForTask);
    offer(question, std::move(wrong));
}

void InterfacePlaceholder::offer(const TaskCreator& task) const {
    offerAmong({task.correctResult}, task.incorrectAnswers);
}

InterfacePlaceholder& MAInterfacePlaceholderManager::of(std::string_view key) const {
    for (auto& placeholder : object().getAll<InterfacePlaceholder>())
        if (placeholder->type.key == key) return *placeholder;
    throw std::logic_error(formatText("the scene has no placeholder for {0}", key));
}

void MAInterfacePlaceholderManager::DisableAllPlaceholders() const {
    for (auto& placeholder : object().getAll<InterfacePlaceholder>()) {
        // Work is stopped even where none is going on, so every StopWork has to bear being called
        // twice or before any StartWork.
        placeholder->StopWork();
        placeholder->setOn(false);
    }
}

}  // namespace math::brain_trainer
