#pragma once
// For groups whose children are the faces of one thing, such as the states of a course or a task.
#include "engine/world/object.h"

inline void showOnly(const Ref<Object>& group, std::string_view child) {
    for (const Ref<Object>& one : group->children()) one->setOn(one->name == child);
}

inline void showOnly(const Ref<Object>& group, int child) {  // -1: none
    for (int i = 0; i < group->childCount(); i++) group->child(i).setOn(i == child);
}
