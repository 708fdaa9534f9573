#pragma once
// How far the child has come, in the stored settings. Packs and levels count from 1 and open one after the
// other.
#include "games/kit/purse.h"
#include "games/puzzle/ball_sliding/tile_board.h"

namespace puzzle::ball_sliding {

constexpr int starsInLevel = 3;

struct Standing {
    bool open = false, completed = false;
    int stars = 0;  // a level's best, or the sum of them in a pack
};

// Both store what they find missing.
std::vector<Standing> packStandings(const Mode& mode);
std::vector<Standing> levelStandings(const Mode& mode, int pack);

void storeFinish(const Mode& mode, int pack, int level, int stars);

Purse hintStock();  // nothing refills it

}  // namespace puzzle::ball_sliding
