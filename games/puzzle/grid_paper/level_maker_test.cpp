// Writes levels.data anew:
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=GridPaperLevels.DISABLED_Make
#include <gtest/gtest.h>

#include "engine/base/text.h"
#include "games/puzzle/grid_paper/paper.h"
#include "games/puzzle/walk_maker.h"

namespace puzzle::grid_paper {
namespace {

constexpr int levels = 120;
constexpr int fewestSteps = 6, mostSteps = 36;
constexpr int secondsToLook = 30, secondsAStep = 5;
// In straight steps: a slanting swipe is harder, and so is a figure that few get through by luck.
constexpr float slantWorth = 0.4f, trapsWorth = 5;

// The first level teaches the swipe; the others are things that a child knows.
const std::string first = "8662";
const std::vector<std::string> pictures = {
    "8624",                  // square
    "9344",                  // triangle
    "9317",                  // diamond
    "88662244",              // window
    "88866244",              // flag
    "66776611",              // hourglass
    "88338811",              // bow
    "9322448866",            // house
    "868686222444",          // stairs
    "848686262424",          // cross
    "844993344",             // fir
    "9639227147",            // fish
    "7789393211",            // heart
    "672266144766",          // boat
    "884993342244",          // arrow
    "8849634224",            // mushroom
    "966311776666",          // gem
    "988932234444",          // rocket
    "788836922214",          // cat
    "869636244444",          // car
    "7866886342214",         // duck
    "88839392224444",        // crown
    "8622448886662222",      // snail's shell
    "8831661722794493",      // windmill
    "88862686268622244444",  // castle
};

Walk walkOf(const std::string& way) {
    Walk walk{Cell{}};
    for (char digit : way) walk.push_back(walk.back() + keypadStep(digit));
    return walk;
}

// Slanting strokes never cross: in the small example that would be a blot.
bool allows(const Walk& walk, Cell from, Cell to) {
    return std::abs(to.x - from.x) <= 1 && std::abs(to.y - from.y) <= 1 && passesOver(walk, from, to) == 0 &&
           passesOver(walk, {from.x, to.y}, {to.x, from.y}) == 0;
}

// The paper is as large as the figure, which grows with its steps.
Walk makeWalk(int steps, Random& chance) {
    const int side = steps < 10 ? 3 : steps < 19 ? 4 : steps < 29 ? 5 : 6;
    const CellBounds paper{side + randomInt(0, 2, chance), side};
    const Walk walk =
        randomWalk({.points = paper.cells(),
                    .symmetry = randomChance(0.8f, chance) ? Symmetry::mirror : Symmetry::halfTurn,
                    .steps = steps,
                    .allows = allows},
                   chance);
    const bool fills =
        !walk.empty() && cornersOf(walk) == std::pair(Cell{}, Cell{paper.columns - 1, paper.rows - 1});
    return fills ? walk : Walk{};
}

float hardnessOf(const Walk& walk, Random& chance) {
    float hardness = trapsWorth * stuckChance(walk, false, {}, chance);
    for (const auto& [a, b] : edgesOf(walk)) hardness += a.x != b.x && a.y != b.y ? 1 + slantWorth : 1;
    return hardness;
}

std::string lineOf(const Walk& walk) {
    const auto [low, high] = cornersOf(walk);
    std::string way;
    for (size_t i = 1; i < walk.size(); i++) {
        const Cell step = walk[i] - walk[i - 1];
        way += char('5' + step.x + 3 * step.y);
    }
    const Cell start = walk[0] - low;
    return "- {" +
           formatText("width: {0}, height: {1}, brushStartCoords: [{2}, {3}], timeLimit: {4}, way: \"{5}\"",
                      std::max(high.x - low.x + 1, 3), std::max(high.y - low.y + 1, way == first ? 2 : 3),
                      start.x, start.y, secondsToLook + secondsAStep * int(way.size()), way) +
           "}\n";
}

TEST(GridPaperLevels, DISABLED_Make) {
    Random chance(1);
    std::set<std::multiset<WalkEdge>> known;
    std::multimap<float, std::string> byHardness{{0, lineOf(walkOf(first))}};
    auto add = [&](Walk walk) {
        if (walk.empty()) return;
        const Cell low = cornersOf(walk).first;
        for (Cell& point : walk) point = point - low;
        if (known.insert(edgesOf(walk)).second) byHardness.emplace(hardnessOf(walk, chance), lineOf(walk));
    };
    for (const std::string& picture : pictures) add(walkOf(picture));
    const int byHand = int(byHardness.size());
    while (int(byHardness.size()) < levels) {
        const int more =
            (int(byHardness.size()) - byHand) * (mostSteps - fewestSteps + 1) / (levels - byHand);
        add(makeWalk(fewestSteps + more, chance));
    }

    std::string file = "# Made by level_maker_test.cpp.\n";
    for (const auto& [hardness, line] : byHardness) file += line;
    writeFile("games/puzzle/grid_paper/levels.data", file);
}

}  // namespace
}  // namespace puzzle::grid_paper
