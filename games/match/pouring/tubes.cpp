#include "games/match/pouring/tubes.h"

#include <algorithm>
#include <set>

namespace match::pouring {

int topRun(const Tube& tube) {
    return int(std::find_if(tube.rbegin(), tube.rend(), [&](int color) { return color != tube.back(); }) -
               tube.rbegin());
}

bool isComplete(const Tube& tube) { return topRun(tube) == tubeCapacity; }

bool isSorted(const Tubes& tubes) {
    std::set<int> seen;
    for (const Tube& tube : tubes)
        if (!tube.empty() && (topRun(tube) < int(tube.size()) || !seen.insert(tube[0]).second)) return false;
    return true;
}

int unitsPoured(const Tube& from, const Tube& to, PourRule rule) {
    if (from.empty() || (!to.empty() && to.back() != from.back())) return 0;
    const int run = topRun(from), room = tubeCapacity - int(to.size());
    return run > room && rule == PourRule::wholeRun ? 0 : std::min(run, room);
}

void makePour(Tubes& tubes, Pour pour, PourRule rule) {
    Tube &from = tubes[pour.from], &to = tubes[pour.to];
    for (int left = unitsPoured(from, to, rule); left > 0; left--) {
        to.push_back(from.back());
        from.pop_back();
    }
}

}  // namespace match::pouring
