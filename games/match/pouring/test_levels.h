#pragma once
// For the tests of both games.
#include <gtest/gtest.h>

#include <map>

#include "games/match/pouring/tubes.h"

namespace match::pouring {

// Every colour fills one tube exactly, and there is something to do that can be done.
inline testing::AssertionResult isGoodLevel(const Tubes& tubes, PourRule rule) {
    std::map<int, int> units;
    for (const Tube& tube : tubes) {
        if (tube.size() > tubeCapacity) return testing::AssertionFailure() << "a tube runs over";
        for (int color : tube) units[color]++;
    }
    for (auto [color, count] : units)
        if (color < 0 || color >= colorCount || count != tubeCapacity)
            return testing::AssertionFailure() << count << " units of colour " << color;
    if (isSorted(tubes) || !solve(tubes, rule)) return testing::AssertionFailure() << "it cannot be won";
    return testing::AssertionSuccess();
}

}  // namespace match::pouring
