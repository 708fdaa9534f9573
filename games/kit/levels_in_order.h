#pragma once
// For a page of levels that open one after the other.
//
//     grid->show(40, levelsInOrder(LocalPrefs::GetInt(wonKey)));
#include "engine/ui/parts/level_grid.h"

// So many are won, each with these stars, and the next one is open.
inline std::function<LevelState(int level)> levelsInOrder(int won, int stars = 0) {
    return [won = std::max(won, 0), stars](int level) {
        return LevelState{.open = level - 1 <= won, .stars = level <= won ? stars : -1};
    };
}
