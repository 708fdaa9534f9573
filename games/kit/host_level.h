#pragma once
// The level that the host gives a course: 0, 1 or 2. When it gives none, the child chooses.
#include "engine/ui/text.h"

bool hostGivesLevel();
void showHostLevel(Text& badge);  // "第二级"; without one the badge is hidden

// ---- For tools and tests, which open a game in the midst of play and so pass by the page that stores its
// level. The shell sees to both of these; a game with screens of its own calls levelToPlay().

inline std::optional<int> levelAsked;   // of the next play that begins at once
inline std::optional<int> levelPlayed;  // last

int levelToPlay(const std::string& key);  // the stored one; one that was asked for is stored first
