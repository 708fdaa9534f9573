#include "games/match/pouring/tubes.h"

#include <algorithm>
#include <map>
#include <set>

namespace match::pouring {

namespace {
// A pour joins two runs at best. Counting runs double finds a way much sooner, and one hardly longer.
constexpr int runWeight = 2;

// The same for all orders of the same tubes.
std::vector<int> keyOf(const Tubes& tubes) {
    std::vector<int> key(tubes.size());
    for (size_t i = 0; i < tubes.size(); i++)
        for (int color : tubes[i]) key[i] = key[i] * (colorCount + 1) + color + 1;
    std::sort(key.begin(), key.end());
    return key;
}
}  // namespace

int topRun(const Tube& tube) {
    return int(std::find_if(tube.rbegin(), tube.rend(), [&](int color) { return color != tube.back(); }) -
               tube.rbegin());
}

bool isComplete(const Tube& tube) { return topRun(tube) == tubeCapacity; }

int runsIn(const Tubes& tubes) {
    int runs = 0;
    for (const Tube& tube : tubes)
        for (size_t i = 0; i < tube.size(); i++) runs += i == 0 || tube[i] != tube[i - 1];
    return runs;
}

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

std::vector<Pour> usefulPours(const Tubes& tubes, PourRule rule) {
    std::vector<Pour> pours;
    for (int from = 0; from < int(tubes.size()); from++)
        for (int to = 0; to < int(tubes.size()); to++) {
            const bool onlyMoves = tubes[to].empty() && topRun(tubes[from]) == int(tubes[from].size());
            if (from != to && !onlyMoves && unitsPoured(tubes[from], tubes[to], rule) > 0)
                pours.push_back({from, to});
        }
    return pours;
}

std::optional<std::vector<Pour>> solve(const Tubes& tubes, PourRule rule) {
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

}  // namespace match::pouring
