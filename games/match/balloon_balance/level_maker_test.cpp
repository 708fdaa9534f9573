// Makes levels.data: hand-made patterns are varied, and a variant is kept when a slow and inexact player wins
// it.
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='BalloonLevels.DISABLED_Make'
#include <numeric>

#include "engine/base/format.h"
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/match/balloon_balance/test_player.h"

namespace match::balloon_balance {
namespace {
constexpr int levelCount = 150;
// From this level on, balloons hung evenly without a look at the load should fail, where the pattern allows
// it.
constexpr int thoughtFrom = 25, triesForThought = 20;
constexpr float lift = 40, spareLift = 2.2f;  // of one balloon; what is left of it under a full load

using enum LoadKind;
enum Hazard { breeze = 1, crosswinds = 2, bladeOnWay = 4, gates = 8, bladeAbove = 16, bladesAbove = 32 };

struct Piece {
    LoadKind kind;
    float place;  // −1 and 1 are the ends of the bar
    float share;  // of the weight
    bool stacked = false;
};
struct Pattern {
    int from, until;  // the levels that it comes in; 0: to the last
    int needed;       // balloons
    std::vector<Piece> pieces;
    int hazards = 0;
};

const Pattern patterns[] = {
    {1, 20, 2, {{cargo, 0, 1}}},
    {2, 30, 2, {{cargo, 0.45f, 1}}},
    {3, 40, 2, {{cargo, -0.4f, 2}, {crate, 0.55f, 1}}},
    {5, 45, 2, {{cargo, 0.2f, 1}}, bladeOnWay},
    {7, 55, 3, {{cargo, 0.2f, 1}}},
    {9, 55, 2, {{cargo, 0.4f, 2}, {sphere, -0.5f, 1}}},
    {12, 65, 2, {{cargo, -0.3f, 1}}, breeze},
    {15, 65, 2, {{crate, 0.3f, 2}, {cargo, 0.3f, 1, true}}},
    {18, 75, 2, {{cargo, 0.1f, 1}}, bladeAbove},
    {22, 0, 3, {{cargo, 0.6f, 3}, {crate, -0.1f, 1}, {sphere, -0.65f, 1}}, bladeOnWay},
    {28, 0, 2, {{cargo, 0.55f, 3}, {crate, -0.5f, 1}}, gates},
    {35, 0, 3, {{sphere, -0.65f, 1}, {cargo, 0, 2}, {sphere, 0.65f, 3}}, crosswinds},
    {44, 0, 4, {{crate, -0.55f, 3}, {crate, 0.5f, 4}, {cargo, 0.5f, 2, true}}},
    {54, 0, 2, {{cargo, 0, 2}, {crate, 0.65f, 1}}, bladesAbove},
    {65, 0, 3, {{cargo, -0.55f, 3}, {crate, 0.45f, 2}, {crate, 0.45f, 1, true}}, breeze},
    {80, 0, 2, {{cargo, 0.5f, 3}, {sphere, -0.55f, 1}}, bladeAbove | gates},
    {95, 0, 4, {{sphere, -0.7f, 1}, {crate, -0.05f, 2}, {cargo, 0.6f, 4}}, crosswinds | bladeOnWay},
    {110, 0, 2, {{crate, -0.35f, 2}, {cargo, -0.35f, 1, true}, {sphere, 0.6f, 1}}, breeze | bladeOnWay},
};

void addLoads(Level& level, const Pattern& pattern, float side, Random& chance) {
    const float mass = float(pattern.needed) * (lift - spareLift) / 9.81f - barMass;
    std::vector<float> shares;
    for (const Piece& piece : pattern.pieces) shares.push_back(piece.share * chance.number(0.8f, 1.2f));
    for (size_t i = 0; i < shares.size(); i++) {
        const Piece& piece = pattern.pieces[i];
        const float stray = pattern.from == 1 ? 0 : chance.number(-0.12f, 0.12f);
        Load load{piece.kind, tenths(side * (piece.place + stray) * level.bar / 2),
                  rounded(mass * shares[i] / std::reduce(shares.begin(), shares.end()), 2)};
        if (piece.stacked) {
            load.x = level.loads.back().x;
            load.above = rounded(level.loads.back().size() + 0.02f, 2);
        }
        level.loads.push_back(load);
    }
}

void addHazards(Level& level, int hazards, float hard, Random& chance) {
    const float half = level.bar / 2, side = pick({-1.f, 1.f}, chance);
    auto add = [&](float x, float y) { level.blades.push_back({tenths(x), tenths(y)}); };
    if (hazards & bladeOnWay) add(-half - 1.4f, chance.number(-1.2f, -0.2f));
    if (hazards & gates)
        for (float at : {-half - 1.4f, half + 1.4f}) {
            const float gap = chance.number(0.2f, 1.2f), wide = mix(2.6f, 2.2f, hard);
            add(at, gap - wide);
            if (at < 0) add(at, gap + wide);  // on the right the course clock would hide it
        }
    if (hazards & bladeAbove) add(side * chance.number(0.35f, 0.85f) * half, level.finish + 1.1f);
    if (hazards & bladesAbove)
        for (float at : {-1.f, 1.f}) add(at * chance.number(0.7f, 1) * half, level.finish + 1.1f);

    const float force = tenths(side * mix(2, 3.5f, hard)), width = tenths(level.bar + 1);
    if (hazards & breeze) level.winds.push_back({{0, tenths(chance.number(1.4f, 2.2f))}, {width, 2}, force});
    if (hazards & crosswinds)
        level.winds = {{{0, 1.2f}, {width, 1.8f}, force}, {{0, 4}, {width, 1.8f}, -force}};
}

Level vary(const Pattern& pattern, float hard, Random& chance) {
    Level level;
    const float shortest =
        pattern.pieces.size() + pattern.needed > 4 || pattern.hazards >= bladeAbove ? 7 : 5.6f;
    level.bar = tenths(chance.number(shortest, 8));
    level.finish = tenths(pattern.hazards >= bladeAbove ? 2.4f : chance.number(1.8f, 2.6f));
    addLoads(level, pattern, pick({-1.f, 1.f}, chance), chance);
    addHazards(level, pattern.hazards, hard, chance);

    // One to spare where one may burst.
    const int count = pattern.needed + (level.blades.empty() ? 0 : 1);
    const float nearest = level.blades.empty() && level.winds.empty() ? level.bar / 2 + 2.2f : 7.7f;
    for (int i = 0; i < count; i++) {
        const float x = i / 2 == 1 ? nearest + 1.7f : nearest;
        const float y = i < 2 ? chance.number(0.6f, 1.3f) : chance.number(-1.4f, -1);
        level.balloons.push_back({tenths(i % 2 ? x : -x), tenths(y)});
    }
    return level;
}

// Evenly about a point, from the left and the right by turns.
std::vector<float> spreadAbout(float centre, float spread, int count) {
    std::vector<float> places;
    for (int i = 0; i < count; i++) {
        const int rank = i % 2 ? count - 1 - i / 2 : i / 2;
        places.push_back(tenths(centre + spread * (2 * float(rank) / float(count - 1) - 1)));
    }
    return places;
}

std::vector<float> guess(const Level& level, int count, Random& chance) {
    float mass = barMass, moment = 0;
    for (const Load& load : level.loads) mass += load.mass, moment += load.mass * load.x;
    const float centre = moment / mass + chance.number(-0.15f, 0.15f);
    return spreadAbout(centre, chance.number(0.3f, 1) * (level.bar / 2 - 0.8f - std::abs(centre)), count);
}

std::string textOf(const Level& level) {
    auto point = [](Vec2 at) { return formatText("[{0}, {1}]", at.x, at.y); };
    auto load = [](const Load& one) {
        constexpr const char* kinds[] = {"cargo", "sphere", "crate"};
        return "{" + formatText("kind: {0}, x: {1}, mass: {2}", kinds[size_t(one.kind)], one.x, one.mass) +
               (one.above > 0 ? ", above: " + toText(one.above) : "") + "}";
    };
    auto wind = [&](const Wind& one) {
        return "{" + formatText("at: {0}, size: {1}, force: {2}", point(one.at), point(one.size), one.force) +
               "}";
    };
    std::string text = formatText("bar: {0}, finish: {1}", level.bar, level.finish) +
                       ", loads: " + listText(level.loads, load) +
                       ", balloons: " + listText(level.balloons, point);
    if (!level.blades.empty()) text += ", blades: " + listText(level.blades, point);
    if (!level.winds.empty()) text += ", winds: " + listText(level.winds, wind);
    return "- {" + text + ", solution: " + listText(level.solution, [](float x) { return toText(x); }) +
           "}\n";
}

class BalloonLevels : public BalloonPlayer {
protected:
    bool forgives(const Level& level, float slip) {
        for (auto [by, pause] : {std::pair(0.f, 1.0), {slip, 1.0}, {-slip, 1.0}, {0.f, 5.0}}) {
            std::vector<float> places = level.solution;
            for (float& x : places) x += by;
            openLevel(level);
            if (play(level, places, pause) != State::won) return false;
            if (std::ranges::count(game().stage->balloons, Ref<BalanceMasterBalloon>()) > 0) return false;
        }
        return true;
    }
    bool needsThought(const Level& level) {
        openLevel(level);
        return play(level, spreadAbout(0, level.bar / 3, int(level.solution.size()))) != State::won;
    }
};

TEST_F(BalloonLevels, DISABLED_Make) {
    Random chance(1);
    std::string file = "# Made by level_maker_test.cpp.\n";
    const Pattern* pattern = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        pattern = &recipeFor(number, patterns, pattern, chance);
        const float hard = float(number - 1) / (levelCount - 1);
        Level level;
        int tries = 0;
        do {
            ASSERT_LT(tries++, 300) << "level " << number << ", the pattern of level " << pattern->from;
            level = vary(*pattern, hard, chance);
            level.solution = guess(level, pattern->needed, chance);
        } while ((number >= thoughtFrom && tries < triesForThought && !needsThought(level)) ||
                 !forgives(level, mix(0.55f, 0.2f, std::sqrt(hard))));
        file += textOf(level);
    }
    writeFile("games/match/balloon_balance/levels.data", file);
}

}  // namespace
}  // namespace match::balloon_balance
