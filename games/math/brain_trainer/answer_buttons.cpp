#include "games/math/brain_trainer/answer_buttons.h"

#include "engine/base/text.h"
#include "games/kit/glasses.h"
#include "games/kit/holds.h"
#include "games/kit/quiz.h"

namespace math::brain_trainer {
namespace {
constexpr float digitsApart = 4, signsApart = 28;  // close together, two signs look like one
}

void AnswerButtons::SetButtonsText(const std::array<std::string, 4>& values) {
    for (size_t i = 0; i < names.size(); i++) {
        const Object& button = *object().find(names[i]);
        Text& label = *button.getBelow<Text>(true);
        label.text = values[i];
        label.letterSpacing = parseInt(values[i]) ? digitsApart : signsApart;
        if (behindGlasses()) label.color = randomEyeColor();
        button.getBelow<VerdictMark>(true)->hide();
    }
}

std::string AnswerButtons::textOf(std::string_view name) const {
    if (!holds(names, name)) return {};
    return object().find(name)->getBelow<Text>(true)->text;
}

void AnswerButtons::mark(std::string_view name, bool right) {
    object().find(name)->getBelow<VerdictMark>(true)->show(right);
}

}  // namespace math::brain_trainer
