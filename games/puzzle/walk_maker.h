#pragma once
// For making levels: figures that come from one random walk, and so can be drawn without lifting the pen.
#include <functional>
#include <set>

#include "engine/base/random.h"
#include "games/kit/cell_corners.h"

namespace puzzle {

using Walk = std::vector<Cell>;
using WalkEdge = std::pair<Cell, Cell>;

enum class Symmetry { mirror, halfTurn, none };

struct WalkPlan {
    std::vector<Cell> points;  // they lie symmetrically themselves
    Symmetry symmetry = Symmetry::mirror;
    int steps = 0;
    std::function<bool(const Walk& soFar, Cell from, Cell to)> allows;
};

// Without loose ends, so that it looks like a shape. Empty when chance led nowhere: try again.
Walk randomWalk(const WalkPlan& plan, Random& chance);

std::multiset<WalkEdge> edgesOf(const Walk& walk);  // each with its smaller point first
int passesOver(const Walk& walk, Cell a, Cell b);

// How often somebody who draws without thinking gets stuck, 0 to 1. They begin where the walk does, or
// anywhere, and take `oneWays` only from the first point to the second.
float stuckChance(const Walk& walk, bool anyStart, const std::set<WalkEdge>& oneWays, Random& chance);

}  // namespace puzzle
