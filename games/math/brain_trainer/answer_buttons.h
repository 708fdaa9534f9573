#pragma once
#include "engine/ui/text.h"

namespace math::brain_trainer {

// The four answers. Its children are the buttons "Left", "Right", "Up" and "Down".
class AnswerButtons : public Component {
public:
    static constexpr std::array<std::string_view, 4> names = {"Left", "Right", "Up", "Down"};

    void SetButtonsText(const std::array<std::string, 4>& values);  // in the order of the names
    std::string textOf(std::string_view name) const;                // empty for any other name
    void mark(std::string_view name, bool right);                   // until the next texts come
    FIELDS()
};

}  // namespace math::brain_trainer
