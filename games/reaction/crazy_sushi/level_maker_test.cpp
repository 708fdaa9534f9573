// Makes levels.data: patterns are varied, and a variant is kept when there is a range of throws that wins it,
// wide at first and narrower later, and several hands win it by the middle of that range.
//     build/tests --gtest_also_run_disabled_tests --gtest_filter='SushiLevels.DISABLED_Make'
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/kit/way.h"
#include "games/reaction/crazy_sushi/test_player.h"

namespace reaction::crazy_sushi {
namespace {
constexpr int levelCount = 60;
constexpr int staysFor = 26;  // levels in which a pattern comes again
constexpr int mirroredFrom = 10, turnsAfter = 3;
constexpr int mostDraws = 120;                         // for one level
constexpr float easiestRange = 30, hardestRange = 10;  // degrees within which a throw wins
constexpr float angleStep = 4, lowestThrow = -24, highestThrow = 84;

Vec2 aimAt(float angle) {
    return {rounded(std::cos(radians(angle)), 2), rounded(std::sin(radians(angle)), 2)};
}

// ---- What levels are put together from

// A flat tray with balls side by side.
void addRow(Level& level, Vec2 middle, int balls, float spacing = 1.3f) {
    const float half = (float(balls - 1) * spacing) / 2;
    level.trays.push_back({tenths(middle - Vec2(half + 0.8f, 0)), tenths(middle + Vec2(half + 0.8f, 0))});
    for (int i = 0; i < balls; i++)
        level.pours.push_back({tenths(middle + Vec2(float(i) * spacing - half, 0.8f)), 1});
}
// A round bowl with a heap of balls.
void addBowl(Level& level, Vec2 bottom, float width, float depth, int balls) {
    std::vector<Vec2> rim;
    for (int i = -4; i <= 4; i++) {
        const float part = float(i) / 4;
        rim.push_back(tenths(bottom + Vec2(part * width / 2, depth * part * part)));
    }
    level.trays.push_back(rim);
    for (int i = 0; i < balls; i++)
        level.pours.push_back(
            {tenths(bottom + Vec2((float(i % 3) - 1) * width / 5, depth / 2 + 0.6f + float(i / 3) * 1.1f)),
             1});
}
void addWall(Level& level, Vec2 from, Vec2 to) { level.trays.push_back({tenths(from), tenths(to)}); }

// A tall glass with balls one on the other.
void addGlass(Level& level, Vec2 bottom, int balls) {
    const float half = 0.95f, height = 0.9f * float(balls) + 0.4f;
    level.trays.push_back({tenths(bottom + Vec2(-half - 0.2f, height)), tenths(bottom + Vec2(-half, 0.3f)),
                           tenths(bottom + Vec2(-half + 0.3f, 0)), tenths(bottom + Vec2(half - 0.3f, 0)),
                           tenths(bottom + Vec2(half, 0.3f)), tenths(bottom + Vec2(half + 0.2f, height))});
    for (int i = 0; i < balls; i++)
        level.pours.push_back({tenths(bottom + Vec2(0, 0.8f + 1.1f * float(i))), 1});
}
void addFence(Level& level, float x, float top) { addWall(level, {x, -3}, {x, top}); }
void addStick(Level& level, Vec2 middle, float hard, Random& chance) {
    level.wheels.push_back({tenths(middle), tenths(chance.number(1.8f, 2.8f)),
                            std::round(mix(35, 80, hard)) * pick({-1.0f, 1.0f}, chance)});
}
// From `few` at first to two more at the end.
int count(int few, float hard, Random& chance) { return few + chance.wholeNumber(0, 2) + int(hard * 1.9f); }

struct Pattern {
    int from;  // the level that brings it
    std::function<void(Level& level, float hard, Random& chance)> lay;
    int until = from + staysFor - 1;
};
const Pattern patterns[] = {
    // A row to fly through.
    {1,
     [](Level& level, float hard, Random& chance) {
         addRow(level, {chance.number(1, 4), chance.number(-2, 0.5f)}, count(2, hard, chance));
     }},
    {4,
     [](Level& level, float hard, Random& chance) {
         addBowl(level, {chance.number(0.5f, 5), chance.number(-3, -1)}, chance.number(3.6f, 4.6f),
                 chance.number(0.9f, 1.5f), count(3, hard, chance));
     }},
    // Two rows, one higher than the other.
    {7,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(-1, 0.5f);
         addRow(level, {x, chance.number(-2.6f, 0)}, count(1, hard, chance), 1.1f);
         addRow(level, {x + chance.number(4.4f, 6), chance.number(-2.8f, 0.8f)}, count(1, hard, chance),
                1.1f);
     }},
    // A wall to bounce off.
    {10,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(3, 5), y = chance.number(-2.8f, -1.2f);
         addRow(level, {x, y}, count(2, hard, chance), 1.1f);
         addWall(level, {x + 2.8f, y + 0.6f},
                 {x + 2.8f + chance.number(-0.4f, 0.6f), y + chance.number(2, 3)});
     }},
    {14,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(-2.2f, -0.5f);
         addFence(level, x, chance.number(-1.4f, mix(0, 2, hard)));
         addRow(level, {x + chance.number(3.6f, 5.5f), chance.number(-2.8f, -1)}, count(2, hard, chance));
     }},
    // Steps down, as the blade flies.
    {18,
     [](Level& level, float hard, Random& chance) {
         const Vec2 first(chance.number(-1.2f, -0.2f), chance.number(-0.4f, 0.6f)),
             step(2.9f, chance.number(-0.8f, -0.6f));
         for (int i = 0; i < 3; i++) addRow(level, first + step * float(i), chance.wholeNumber(1, 3), 0.95f);
     }},
    {21,
     [](Level& level, float hard, Random& chance) {
         addStick(level, {chance.number(-2, -0.6f), chance.number(-0.6f, 1.2f)}, hard, chance);
         addRow(level, {chance.number(3, 5), chance.number(-2.4f, 0.5f)}, count(2, hard, chance));
     }},
    {25,
     [](Level& level, float hard, Random& chance) {
         addGlass(level, {chance.number(0, 5.5f), chance.number(-3, -1.8f)}, count(2, hard / 2, chance));
     }},
    // Under a roof.
    {28,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(1.5f, 4), y = chance.number(-2.8f, -1),
                     high = chance.number(2.2f, 2.9f);
         addRow(level, {x, y}, count(3, hard, chance), 1.1f);
         addWall(level, {x - 2.6f, y + high}, {x + 2.6f, y + high + chance.number(-0.5f, 0.5f)});
     }},
    {31,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(-2.2f, -0.5f);
         addFence(level, x, chance.number(-1.4f, mix(0, 2, hard)));
         addBowl(level, {x + chance.number(3.8f, 6), chance.number(-3, -1.2f)}, 4.2f, 1.3f,
                 count(3, hard, chance));
     }},
    // A stirred bowl.
    {34,
     [](Level& level, float hard, Random& chance) {
         const Vec2 bottom(chance.number(0.5f, 4.5f), chance.number(-3, -2));
         addBowl(level, bottom, 5.4f, 2, chance.wholeNumber(2, 5));
         level.wheels.push_back({tenths(bottom + Vec2(0, 1.8f)), 2,
                                 std::round(mix(25, 45, hard)) * pick({-1.0f, 1.0f}, chance)});
     }},
    {38,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(-1.2f, -0.2f);
         addBowl(level, {x, chance.number(-3, -1)}, 3.2f, 0.9f, chance.wholeNumber(1, 4));
         addBowl(level, {x + chance.number(4.6f, 5.8f), chance.number(-3, 0)}, 3.6f, 1.1f,
                 count(2, hard, chance));
     }},
    {42,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(-2.2f, -1), y = chance.number(-2.8f, -1.6f);
         addFence(level, x, chance.number(-1.4f, mix(0, 2, hard)));
         addRow(level, {x + 4.2f, y}, count(2, hard, chance), 1.1f);
         addWall(level, {x + 7.4f, y + 0.5f}, {x + 7.4f + chance.number(-0.5f, 0.8f), y + 3.4f});
     }},
    // Two floors, and a wall that leads from one to the other.
    {46,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(2, 3.6f);
         addRow(level, {x, -2.8f}, count(2, hard, chance), 1.1f);
         addRow(level, {x - chance.number(0.5f, 2), chance.number(0, 0.8f)}, count(1, hard, chance), 1.1f);
         addWall(level, {x + 3.4f, -2}, {x + 3.4f + chance.number(-0.3f, 0.8f), 1.9f});
     }},
    {50,
     [](Level& level, float hard, Random& chance) {
         for (float x : {-2.0f, 1.4f}) addStick(level, {x, chance.number(-0.6f, 1.8f)}, hard, chance);
         addBowl(level, {chance.number(4.6f, 5.4f), chance.number(-3, -1.5f)}, 4, 1.3f,
                 count(3, hard, chance));
     }},
    {54,
     [](Level& level, float hard, Random& chance) {
         const float x = chance.number(-1.6f, -0.2f);
         addRow(level, {x, chance.number(-2.6f, 0)}, chance.wholeNumber(2, 4), 1.1f);
         addGlass(level, {x + chance.number(4, 5.8f), chance.number(-3, -1.8f)}, 2);
     }},
};

std::string textOf(const Level& level) {
    const auto point = [](Vec2 at) { return formatText("[{0}, {1}]", at.x, at.y); };
    std::string text = level.mirrored ? "mirrored: true, " : "";
    text += "trays: " + listText(level.trays, [&](auto& tray) { return listText(tray, point); });
    if (!level.wheels.empty())
        text += ", wheels: " + listText(level.wheels, [&](const Wheel& one) {
                    return formatText("{{at: {0}, length: {1}, speed: {2}}}", point(one.at), one.length,
                                      one.speed);
                });
    text += ", pours: " + listText(level.pours, [&](const Pour& one) {
                return one.balls == 1 ? "{at: " + point(one.at) + "}"
                                      : formatText("{{at: {0}, balls: {1}}}", point(one.at), one.balls);
            });
    return "- {" + text + ", aim: " + point(level.aim) + "}\n";
}

class SushiLevels : public SushiPlayer {
protected:
    bool wins(Level& level, float angle) {
        level.aim = aimAt(angle);
        return proofOf(level, {{"exact"}}).won() > 0;
    }
    // Left alone, no ball falls off or reaches the blade.
    bool restsWhileWaiting(const Level& level) {
        // The course clock lies in the upper right corner.
        const auto hidden = [&](Vec2 at) { return !level.mirrored && at.x > 5 && at.y > 2.1f; };
        for (const auto& tray : level.trays)
            if (std::ranges::any_of(tray, hidden)) return false;
        lay(level);
        runSeconds(10, 0.02);
        if (!plays() || int(game().ListBall.size()) !=
                            std::transform_reduce(level.pours.begin(), level.pours.end(), 0, std::plus(),
                                                  [](const Pour& one) { return one.balls; }))
            return false;
        return std::ranges::all_of(game().ListBall, [&](auto& ball) {
            const Vec2 at = flat(ball->object().position());
            return at.y > -3.6f && std::abs(at.x) < 8.3f && !hidden(at);
        });
    }
    // The widest range of throws that win, in degrees; its middle becomes the level's aim.
    float widestRange(Level& level) {
        float widest = 0, middle = 0, from = 0;
        int run = 0;
        for (float angle = lowestThrow; angle <= highestThrow; angle += angleStep) {
            if (!wins(level, angle)) {
                run = 0;
                continue;
            }
            if (run++ == 0) from = angle;
            if (float width = angle - from + angleStep; width > widest)
                widest = width, middle = (from + angle) / 2;
        }
        level.aim = aimAt(middle);
        return widest;
    }
};

TEST_F(SushiLevels, DISABLED_Make) {
    Random chance(1);
    std::string file = "# Made by level_maker_test.cpp.\n";
    const Pattern* pattern = nullptr;
    for (int number = 1; number <= levelCount; number++) {
        pattern = &recipeFor(number, patterns, pattern, chance);
        const float hard = float(number - 1) / (levelCount - 1);
        const float wanted = mix(easiestRange, hardestRange, std::sqrt(hard));
        Level kept;
        float keptRange = 0;
        for (int draws = 0; draws < mostDraws && std::abs(keptRange - wanted) > angleStep; draws++) {
            Level level{.mirrored = number >= mirroredFrom && number / turnsAfter % 2 == 0};
            pattern->lay(level, hard, chance);
            if (!restsWhileWaiting(level)) continue;
            const float range = widestRange(level);
            if (range == 0 || std::abs(range - wanted) >= std::abs(keptRange - wanted)) continue;
            if (proofOf(level, severalHands, 1).won() < (number <= 10 ? 1 : 0.8f)) continue;
            kept = level;
            keptRange = range;
        }
        ASSERT_GT(keptRange, 0) << "level " << number << ", the pattern of level " << pattern->from;
        std::cout << formatText("level {0}, pattern {1}: {2} degrees\n", number, pattern->from, keptRange)
                  << std::flush;
        file += textOf(kept);
    }
    writeFile("games/reaction/crazy_sushi/levels.data", file);
}

}  // namespace
}  // namespace reaction::crazy_sushi
