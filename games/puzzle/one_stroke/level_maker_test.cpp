// Writes levels/*.data anew:
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=OneStrokeLevels.DISABLED_Make
#include <gtest/gtest.h>

#include "engine/base/text.h"
#include "games/puzzle/one_stroke/progress.h"
#include "games/puzzle/one_stroke/stroke.h"
#include "games/puzzle/walk_maker.h"

namespace puzzle::one_stroke {
namespace {

// What keeps a figure clear to weak eyes and a small finger, in the board's units.
constexpr float dotToEdge = 0.6f;
constexpr float longestEdge = 4.1f;
constexpr float narrowestAngle = 27;
constexpr float roomForSign = 1.3f;  // the shortest edge that carries an arrow or a number
// allows() compares the passes made so far, so an edge with two may still get its third.
constexpr int mostPasses = 3;
constexpr int leastWidth = 6, leastHeight = 8, middleRow = 5;

constexpr float stepsWorthOfTraps = 6;  // a figure where nobody gets through by luck counts as so much longer

// Repeats count the extra passes, not the edges: one edge passed three times uses up two.
struct Package {
    int fewestSteps, mostSteps;
    int repeats, arrows, crossings;  // the most in one figure
};
// The second brings the red edges, the third the arrows.
constexpr Package packages[] = {{6, 12, 0, 0, 1},  {6, 14, 2, 0, 1},  {7, 15, 0, 3, 2},  {11, 17, 2, 2, 2},
                                {13, 19, 2, 2, 2}, {15, 21, 3, 3, 3}, {17, 23, 3, 3, 3}, {19, 25, 4, 4, 4},
                                {21, 27, 4, 4, 4}, {23, 29, 4, 5, 5}, {25, 31, 5, 5, 5}, {27, 34, 6, 6, 6}};

// Things that a child knows open the first package; by grid numbers.
const std::vector<std::vector<int>> pictures = {
    {5, 109, 101, 5},                             // triangle
    {2, 8, 108, 102, 2},                          // square
    {5, 59, 105, 51, 5},                          // diamond
    {2, 8, 102, 108, 2},                          // hourglass
    {5, 108, 41, 49, 102, 5},                     // star
    {42, 5, 48, 108, 102, 42, 48},                // house
    {32, 5, 38, 105, 32, 38},                     // kite
    {41, 3, 7, 49, 105, 41, 49},                  // gem
    {55, 11, 91, 55, 19, 99, 55},                 // bow
    {51, 14, 57, 29, 89, 57, 94, 51},             // fish
    {35, 7, 29, 59, 105, 51, 21, 3, 35},          // heart
    {101, 11, 53, 5, 57, 19, 109, 101},           // crown
    {5, 48, 46, 109, 101, 44, 42, 5},             // fir
    {5, 59, 57, 107, 103, 53, 51, 5},             // arrow
    {2, 34, 36, 8, 78, 105, 72, 2},               // cat
    {55, 5, 58, 55, 75, 79, 107, 103, 71, 75},    // boat
    {33, 5, 37, 77, 109, 101, 73, 33, 37},        // rocket
    {54, 51, 3, 7, 59, 56, 106, 104, 54, 56},     // mushroom
    {102, 42, 5, 48, 42, 108, 48, 102, 108},      // house with a cross
    {3, 7, 29, 59, 47, 107, 103, 43, 51, 21, 3},  // shirt
};

// Dots stand where a set of columns meets a set of rows.
const std::vector<std::vector<int>> columnSets = {{1, 3, 5, 7, 9}, {1, 3, 5, 7, 9}, {2, 4, 6, 8},
                                                  {2, 5, 8},       {1, 4, 6, 9},    {1, 3, 7, 9}};
// Both kinds of set are symmetrical about 5 (3 pairs with 7, 0 with 10), so a mirrored or
// half-turned dot lands on a dot again.
const std::vector<std::vector<int>> rowSets = {{0, 5, 10},    {0, 3, 7, 10},    {0, 3, 5, 7, 10},
                                               {0, 4, 6, 10}, {0, 2, 5, 8, 10}, {0, 2, 5, 8, 10}};

// The last digit is the column, the rest the row: column 5 in row 10 is 105, column 1 in row 4 is
// 41. Columns must stay within 0 to 9 for the number to be read back.
int numberOf(Cell dot) { return dot.y * 10 + dot.x; }
Vec2 placeOf(Cell dot) { return OneLine_GridManager::placeOf(numberOf(dot)); }
float lengthOf(Cell a, Cell b) { return glm::distance(placeOf(a), placeOf(b)); }

// Measures from the dot to the nearest point of the edge; the clamp keeps that point between the
// two ends. For an edge along (2, 0) and a dot at (1, 0.5) from its start, the share is 2 / 4, the
// nearest point (1, 0) and the distance 0.5, which is too close. The ends must differ, or the
// division is by zero.
bool grazes(Cell dot, Cell a, Cell b) {
    if (dot == a || dot == b) return false;
    const Vec2 way = placeOf(b) - placeOf(a), to = placeOf(dot) - placeOf(a);
    return glm::distance(way * std::clamp(glm::dot(to, way) / glm::dot(way, way), 0.0f, 1.0f), to) <
           dotToEdge;
}

// Two edges cross if each has the other's ends on opposite sides. For (0,0)-(2,2) and (0,2)-(2,0)
// the sides are 4 and -4, then -4 and 4, so both products are negative. Edges that merely share an
// end give a 0 and don't count. Every pass of the walk is tested, so a repeated edge counts once
// per pass.
int crossingsOf(const Walk& walk, Cell a, Cell b) {
    auto side = [](Cell from, Cell to, Cell dot) {
        return (to.x - from.x) * (dot.y - from.y) - (to.y - from.y) * (dot.x - from.x);
    };
    int crossings = 0;
    for (size_t i = 1; i < walk.size(); i++) {
        const Cell c = walk[i - 1], d = walk[i];
        crossings += side(a, b, c) * side(a, b, d) < 0 && side(c, d, a) * side(c, d, b) < 0;
    }
    return crossings;
}

bool tooNarrow(Cell corner, Cell one, Cell other) {
    return std::abs(signedAngle(placeOf(one) - placeOf(corner), placeOf(other) - placeOf(corner))) <
           narrowestAngle;
}

// All passes less the different edges: three entries of one edge and one of another give 4 - 2 =
// 2.
int repeatsOf(const Walk& walk) {
    const std::multiset<WalkEdge> edges = edgesOf(walk);
    return int(edges.size() - std::set(edges.begin(), edges.end()).size());
}

bool allows(const Package& package, const Walk& walk, Cell from, Cell to) {
    // An edge that is walked again had its lengths and angles tested when it was new; only the
    // limits on repeats and the room for its number remain.
    if (const int passes = passesOver(walk, from, to); passes > 0)
        return passes < mostPasses && lengthOf(from, to) >= roomForSign && repeatsOf(walk) < package.repeats;
    if (lengthOf(from, to) > longestEdge || crossingsOf(walk, from, to) > 1) return false;
    // Each earlier edge is taken in both directions, so that either of its ends gets its turn as
    // a. The new edge must not pass close to an old dot, nor its far end lie close to an old edge,
    // and at a shared dot the two need a wide enough angle.
    for (size_t i = 1; i < walk.size(); i++)
        for (auto [a, b] : {WalkEdge{walk[i - 1], walk[i]}, WalkEdge{walk[i], walk[i - 1]}})
            if (grazes(a, from, to) || grazes(to, a, b) || (a == from && tooNarrow(a, b, to)) ||
                (a == to && tooNarrow(a, b, from)))
                return false;
    return true;
}

// Tests what can be judged only once the walk is finished.
bool looksGood(const Package& package, const Walk& walk) {
    const auto [low, high] = cornersOf(walk);
    // Sizes are in grid steps. Rows 0 to 10 or 1 to 9 add up to 10 and sit in the middle; rows 2
    // to 10 add up to 12 and are refused.
    if (high.x - low.x < leastWidth || high.y - low.y < leastHeight || low.y + high.y != 2 * middleRow)
        return false;
    int crossings = 0;
    for (const auto& [a, b] : edgesOf(walk)) {
        const int here = crossingsOf(walk, a, b);
        if (here > 0 && passesOver(walk, a, b) > 1) return false;  // its number would belong to two edges
        crossings += here;
    }
    // The loop meets each crossing twice, once from either edge, hence the doubled limit. A
    // package that allows repeats insists on at least one.
    return crossings <= 2 * package.crossings && (package.repeats == 0 || repeatsOf(walk) > 0);
}

Walk makeWalk(const Package& package, int steps, Random& chance) {
    WalkPlan plan{.symmetry = randomChance(0.75f, chance) ? Symmetry::mirror : Symmetry::halfTurn,
                  .steps = steps};
    const std::vector<int> columns = pick(columnSets, chance), rows = pick(rowSets, chance);
    for (int column : columns)
        for (int row : rows) plan.points.push_back({column, row});
    plan.allows = [&](const Walk& walk, Cell from, Cell to) { return allows(package, walk, from, to); };
    const Walk walk = randomWalk(plan, chance);
    // An empty walk stands for a failed try; add() in the test passes over it, and the loop there
    // tries again.
    return !walk.empty() && looksGood(package, walk) ? walk : Walk{};
}

std::set<WalkEdge> arrowsFor(const Package& package, const Walk& walk, Random& chance) {
    if (package.arrows == 0) return {};
    std::vector<WalkEdge> fit;
    // An arrow would block a second pass in the other direction, so only edges passed once
    // qualify. Each pair keeps the direction of the walk, which therefore remains a solution.
    for (size_t i = 1; i < walk.size(); i++)
        if (passesOver(walk, walk[i - 1], walk[i]) == 1 && lengthOf(walk[i - 1], walk[i]) >= roomForSign)
            fit.push_back({walk[i - 1], walk[i]});
    // The lower bound is half the package's number, rounded up: 3 gives 2, 5 gives 3.
    fit = pickDistinct(fit, randomInt((package.arrows + 1) / 2, package.arrows + 1, chance), chance);
    return {fit.begin(), fit.end()};
}

// Keys that would be 0 or empty are left out.
std::string levelText(const Walk& walk, const std::set<WalkEdge>& arrows) {
    std::string text;
    std::set<WalkEdge> written;
    for (size_t i = 1; i < walk.size(); i++) {
        const Cell from = walk[i - 1], to = walk[i];
        // minmax gives both directions the same key, so an edge is written at its first pass and
        // skipped at later ones.
        if (!written.insert(std::minmax(from, to)).second) continue;
        Json edge;
        edge.set("startingGridPosition", numberOf(from));
        edge.set("endGridPositon", numberOf(to));
        if (const int passes = passesOver(walk, from, to); passes > 1) {
            std::string steps;
            // Collects all passes of this edge with their step numbers: s if they run the way the
            // edge is stored, e if they run back. An edge walked at step 2 and back at step 5
            // gives 2_s,5_e once the leading comma is cut.
            for (size_t step = i; step < walk.size(); step++)
                if (std::minmax(walk[step - 1], walk[step]) == std::minmax(from, to))
                    steps += formatText(",{0}_{1}", int(step), walk[step] == to ? "s" : "e");
            edge.set("pathTag", passes);
            edge.set("solutions", steps.substr(1));
        } else edge.set("solutionPosition", int(i));
        // The lookup uses the walk's direction, just as arrowsFor() stored it; a sorted pair would
        // miss some arrows.
        if (arrows.contains({from, to})) edge.set("direction", 2);
        text += "=" + toJson(edge);
    }
    return text.substr(1);
}

TEST(OneStrokeLevels, DISABLED_Make) {
    // The fixed seed makes a run repeatable. One draw more or less changes whatever is made after
    // it.
    Random chance(1);
    // Shared by all worlds and keyed by edges alone, so a figure does not come back in a later
    // package, even if it is walked in another order.
    std::set<std::multiset<WalkEdge>> known;
    for (int world = 0; world < OneLine_LevelData::worlds; world++) {
        const Package& package = packages[world];
        // Sorted by hardness, so the file lists the easiest level first; equal ones keep the order
        // in which they were added.
        std::multimap<float, std::string> byHardness;
        auto add = [&](const Walk& walk) {
            if (walk.empty() || !known.insert(edgesOf(walk)).second) return;
            const std::set<WalkEdge> arrows = arrowsFor(package, walk, chance);
            // A figure of 10 dots in the walk with a stuck chance of 0.5 counts as 10 + 6 * 0.5 =
            // 13.
            byHardness.emplace(
                float(walk.size()) + stepsWorthOfTraps * stuckChance(walk, true, arrows, chance),
                levelText(walk, arrows));
        };
        if (world == 0)
            for (const std::vector<int>& picture : pictures) {
                Walk walk;
                for (int number : picture) walk.push_back({number % 10, number / 10});
                add(walk);
            }
        const int all = OneLine_LevelData::totalLevelsPerWorld;
        // Failed and repeated walks add nothing, so the number of tries is open; only the count of
        // accepted levels ends the loop.
        while (int(byHardness.size()) < all) {
            // The walks grow longer as the package fills. For 6 to 12 steps, a half-full package
            // gives 7 / 2, rounded down to 3, so 9 steps are asked for. The count stays below all,
            // which keeps the sum within mostSteps.
            const int more = int(byHardness.size()) * (package.mostSteps - package.fewestSteps + 1) / all;
            add(makeWalk(package, package.fewestSteps + more, chance));
        }

        std::string file = formatText("# Made by level_maker_test.cpp.\nName: {0}\nTextList:\n",
                                      OneLine_LevelData::worldNames[world]);
        for (const auto& [hardness, text] : byHardness) file += "  - '" + text + "'\n";
        // Pads to two digits: world 0 becomes 01, world 9 becomes 10. The path is relative, so the
        // run must start in the directory that holds games.
        writeFile(formatText("games/puzzle/one_stroke/levels/{0}{1}.data", world < 9 ? "0" : "", world + 1),
                  file);
    }
}

}  // namespace
}  // namespace puzzle::one_stroke
