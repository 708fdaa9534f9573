#pragma once
#include <span>
#include <string>

#include "games/math/brain_trainer/tasks/levels.h"

namespace math::brain_trainer {

// One kind of task. Its texts are with MAStringsForTasks.
struct TaskType {
    std::string_view key;   // what all operations call it
    std::string_view word;  // in its stored keys, and in the names of its icon and its voice
    std::string_view title, screen;
    const Levels* levels;
    int levelsKept;  // that have stored keys; three kinds offer fewer

    std::string icon() const { return "brain_trainer/icon_" + std::string(word); }
    std::string voice() const { return "brain_trainer/help_" + std::string(word); }
};

std::span<const TaskType> taskTypes();
const TaskType* findTaskType(std::string_view key);  // none for any other text

}  // namespace math::brain_trainer
