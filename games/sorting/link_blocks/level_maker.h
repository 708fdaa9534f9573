#pragma once
// Makes and solves levels without a screen. To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=LinkBlocksLevels.DISABLED_Write
#include "games/sorting/link_blocks/rules.h"

namespace sorting::link_blocks {

constexpr int levelCount = 120;

// A level in play, for somebody who lets everything come to rest before the next line.
struct Match {
    explicit Match(const FruitTowerLevelProperties& level, uint64_t seed = 1);
    void pop(const Chain& line);

    Fruits fruits;
    std::vector<Objective> objectives;
    Supply supply;

private:
    void fall();
    Random random;
};

// Lines that win within the level's moves, whatever chance brings. Empty when none are found.
std::vector<Chain> solve(const FruitTowerLevelProperties& level);

FruitTowerLevelProperties makeLevel(int index);  // always the same one
std::string levelsFile();

}  // namespace sorting::link_blocks
