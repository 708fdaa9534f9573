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

float hardnessOf(int number);  // up to 1; every fifth level is a rest

// The more `milder`, the longer the pauses.
Level drawLevel(int number, const Recipe& recipe, int milder, Random& chance);

std::string textOf(const Level& level);

}  // namespace shooting::alien_defence
