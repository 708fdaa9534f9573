#pragma once
// To write levels.data anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=ClearPathLevels.DISABLED_Write
#include "games/sorting/clear_path/level.h"

namespace sorting::clear_path {

constexpr int levelCount = 120;

// The game of somebody who lets each item arrive before the next tap. It all follows from who was sent.
using Sent = uint64_t;  // a bit for each stop
struct Standing {
    std::optional<CommandExpertItemColor> wanted;  // by the active box; none: won
    int held = 0;
    bool lost() const { return held >= holdingSlots; }
};
Standing standingAfter(const Network& network, Sent sent);
// As it looks, a way leads to and fro; by the rules only away from the exit.
std::vector<int> freeToGo(const Network& network, Sent sent, bool asItLooks = false);
bool deceives(const Network& network);  // somebody may look free, and not be
// The stops to tap, with never more than so many items held. Empty when none is found soon.
std::vector<int> solve(const Network& network, int mostHeld = holdingSlots - 1);

Network makeLevel(int index);  // always the same one
std::string levelsFile();

}  // namespace sorting::clear_path
