#pragma once
// The level that the host gives a course: 0, 1 or 2. When it gives none, the child chooses.
#include "engine/ui/text.h"

bool hostGivesLevel();
void showHostLevel(Text& badge);  // "第二级"; without one the badge is hidden
