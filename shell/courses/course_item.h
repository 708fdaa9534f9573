#pragma once
// What a course looks like in the lists of all training modes.
#include "engine/world/world.h"
#include "shell/show_only.h"

namespace courses {

enum CourseStatus { courseNotStarted = 1, courseUnderWay, courseCompleted, courseLocked };
constexpr int relaxationCourse = 2;  // a type: it has no time of its own and needs no instructions

// The children of a group of buttons and the first ones of a group of tags stand in the order of the numbers
// that the server sends, from 1. For any other number, `otherwise` is shown.
inline int childFor(int number, int otherwise) { return number >= 1 && number <= 4 ? number - 1 : otherwise; }

// A tap on a course: tells what stands in the way. Whether it may start.
bool mayStart(int status, bool isVr);

}  // namespace courses
