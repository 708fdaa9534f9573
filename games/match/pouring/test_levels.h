#pragma once
// For the tests of both games, and their level maker.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <optional>
#include <set>

#include "games/match/pouring/tubes.h"

namespace match::pouring {

inline int runsIn(const Tubes& tubes) {
    int runs = 0;
    for (const Tube& tube : tubes)
        for (size_t i = 0; i < tube.size(); i++) runs += i == 0 || tube[i] != tube[i - 1];
    return runs;
}

inline std::vector<Pour> usefulPours(const Tubes& tubes, PourRule rule) {
    std::vector<Pour> pours;
    for (int from = 0; from < int(tubes.size()); from++)
        for (int to = 0; to < int(tubes.size()); to++) {
            const bool onlyMoves = tubes[to].empty() && topRun(tubes[from]) == int(tubes[from].size());
            if (from != to && !onlyMoves && unitsPoured(tubes[from], tubes[to], rule) > 0)
                pours.push_back({from, to});
        }
    return pours;
}

// A pour joins two runs at best. Counting runs double finds a way much sooner, and one hardly longer.
constexpr int runWeight = 2;

// The same for all orders of the same tubes.
inline std::vector<int> keyOf(const Tubes& tubes) {
    std::vector<int> key(tubes.size());
    for (size_t i = 0; i < tubes.size(); i++)
        for (int color : tubes[i]) key[i] = key[i] * (colorCount + 1) + color + 1;
    std::sort(key.begin(), key.end());
    return key;
}

// A short way to sort them, if there is any.
inline std::optional<std::vector<Pour>> solve(const Tubes& tubes, PourRule rule) {
    struct Try {
        Tubes tubes;
        std::vector<Pour> way;
    };
    std::multimap<int, Try> open{{0, {tubes, {}}}};
    std::set<std::vector<int>> known{keyOf(tubes)};
    while (!open.empty()) {
        const Try best = std::move(open.extract(open.begin()).mapped());
        if (isSorted(best.tubes)) return best.way;
        for (Pour pour : usefulPours(best.tubes, rule)) {
            Try next = best;
            makePour(next.tubes, pour, rule);
            if (!known.insert(keyOf(next.tubes)).second) continue;
            next.way.push_back(pour);
            const int outlook = int(next.way.size()) + runWeight * runsIn(next.tubes);
            open.emplace(outlook, std::move(next));
        }
    }
    return {};
}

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
