#pragma once
// Draws the levels; a disabled test beside this lets hands play them and writes the file.
#include "games/shooting/alien_defence/alien_defence.h"

namespace shooting::alien_defence {

constexpr int levelCount = 72;

// The kinds of aliens in a level.
struct Recipe {
    int from;
    std::vector<AD_EnemyType> kinds;
};
const Recipe& recipeAfter(const Recipe* last, int number, Random& chance);

// Of a pressure of 1, whoever beats one alien after the other is never done with them.
Level drawLevel(int number, const Recipe& recipe, float pressure, Random& chance);

std::string textOf(const Level& level);

}  // namespace shooting::alien_defence
