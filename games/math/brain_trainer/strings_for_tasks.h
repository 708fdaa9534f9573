#pragma once
// What the trainer says, in one of its three colour sets.
#include <map>
#include <string>

#include "games/kit/glasses.h"

namespace math::brain_trainer {

struct TaskTexts {
    std::string Assignment, Description, Help;
};

// How the tasks of one line are written. Behind glasses each eye gets half of the line.
struct TaskLines {
    std::string calculation, equation, firstHidden, secondHidden, symbolHidden, twoSymbolsHidden,
        threeNumbers;
    size_t firstBlank = 0;  // of the equation, tags included
};

class MAStringsForTasks {
public:
    explicit MAStringsForTasks(Glasses glasses = Glasses::none);

    TaskLines lines;
    const TaskTexts& of(std::string_view key) const { return texts.at(key); }
    static std::string ColorfulNumbers_Assignment(std::string_view colorName);
    static std::string GuideText(int stars, int mistakes);

private:
    std::map<std::string_view, TaskTexts> texts;
};

}  // namespace math::brain_trainer
