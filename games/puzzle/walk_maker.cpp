#include "games/puzzle/walk_maker.h"

#include "games/kit/holds.h"

namespace puzzle {

namespace {
constexpr float pullOfKnownPoint = 3;  // coming back closes shapes
constexpr int tries = 300;

WalkEdge edge(Cell a, Cell b) { return std::minmax(a, b); }

bool hasLooseEnd(const Walk& walk) {
    std::map<Cell, std::set<Cell>> neighbours;
    for (const auto& [a, b] : edgesOf(walk)) neighbours[a].insert(b), neighbours[b].insert(a);
    return std::any_of(neighbours.begin(), neighbours.end(),
                       [](const auto& of) { return of.second.size() < 2; });
}
}  // namespace

std::multiset<WalkEdge> edgesOf(const Walk& walk) {
    std::multiset<WalkEdge> edges;
    for (size_t i = 1; i < walk.size(); i++) edges.insert(edge(walk[i - 1], walk[i]));
    return edges;
}

int passesOver(const Walk& walk, Cell a, Cell b) {
    int passes = 0;
    for (size_t i = 1; i < walk.size(); i++) passes += edge(walk[i - 1], walk[i]) == edge(a, b);
    return passes;
}

// A symmetrical walk grows from its middle: each step at one end has its image at the other.
Walk randomWalk(const WalkPlan& plan, Random& chance) {
    const auto [low, high] = cornersOf(plan.points);
    const Cell across = low + high;
    auto image = [&](Cell point) {
        return plan.symmetry == Symmetry::mirror ? Cell{across.x - point.x, point.y} : across - point;
    };
    const bool twin = plan.symmetry != Symmetry::none;

    Walk walk{pick(plan.points, chance)};
    if (const Cell other = image(walk[0]); twin && other != walk[0]) {
        if (!plan.allows(walk, walk[0], other)) return {};
        walk.push_back(other);
    }
    if (twin && (plan.steps - int(walk.size()) + 1) % 2 != 0) return {};

    while (int(walk.size()) <= plan.steps) {
        std::vector<float> weights;
        for (Cell to : plan.points) {
            const bool known = holds(walk, to);
            const bool allowed = to != walk.back() && plan.allows(walk, walk.back(), to);
            weights.push_back(!allowed ? 0 : known ? pullOfKnownPoint : 1);
        }
        const int next = pickWeighted(weights, chance);
        if (next < 0) return {};
        walk.push_back(plan.points[next]);
        if (!twin) continue;
        if (!plan.allows(walk, walk.front(), image(walk.back()))) return {};
        walk.insert(walk.begin(), image(walk.back()));
    }
    return hasLooseEnd(walk) ? Walk{} : walk;
}

float stuckChance(const Walk& walk, bool anyStart, const std::set<WalkEdge>& oneWays, Random& chance) {
    const std::multiset<WalkEdge> all = edgesOf(walk);
    int stuck = 0;
    for (int i = 0; i < tries; i++) {
        std::vector<WalkEdge> left(all.begin(), all.end());
        Cell at = anyStart ? pick(walk, chance) : walk.front();
        while (!left.empty()) {
            std::vector<Cell> offered;
            for (const auto& [a, b] : left) {
                const Cell to = at == a ? b : a;
                if ((at == a || at == b) && !oneWays.contains({to, at})) offered.push_back(to);
            }
            if (offered.empty()) break;
            const Cell to = pick(offered, chance);
            left.erase(std::find(left.begin(), left.end(), edge(at, to)));
            at = to;
        }
        stuck += !left.empty();
    }
    return float(stuck) / tries;
}

}  // namespace puzzle
