// Makes levels.data and proves that each of its levels can be won. To write it anew:
//
//     build/tests --gtest_also_run_disabled_tests --gtest_filter=CrowdLevels.DISABLED_Write
#include <gtest/gtest.h>

#include "engine/base/files.h"
#include "engine/world/content.h"
#include "engine/world/project_files.h"
#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"
#include "games/runners/crowd_runner/simulated_hand.h"

namespace runners::crowd_runner {
namespace {

constexpr int levelCount = 180, hardest = 120, challenges = 5;
constexpr int firstSquad = 5;
constexpr float middle = 12;        // of a chunk
constexpr float firstStretch = 32;  // empty; so nobody is beaten within ten seconds

// Whoever buys runners for all coins begins with so many.
int largestSquad(int number) { return std::min(firstSquad + int(0.9f * float(number - 1)), mostRunners); }

float hardness(int number) { return partOf(1, hardest, float(number)); }

struct Draw {
    int number;
    Random& chance;
    float squad;  // roughly, by now

    float hard() const { return hardness(number); }
    float side() { return pick({-1.0f, 1.0f}, chance); }
    float tenths(float from, float to) { return rounded(chance.number(from, to), 1); }
    int rivals(float share) {
        const int amount = glm::clamp(int(squad * share * chance.number(0.85f, 1.15f)), 3, 70);
        squad = std::max(squad - float(amount) * 0.8f, 5.0f);
        return amount;
    }
    void lose(float share) { squad = std::max(squad * (1 - share), 5.0f); }
};

// ---- What a chunk can hold. Each kind comes alone at its first level.

RoadChunk group(Draw& draw) {
    return {.enemies = {{{0, middle}, draw.rivals(std::lerp(0.2f, 0.5f, std::sqrt(draw.hard())))}}};
}
RoadChunk groupAside(Draw& draw) {
    return {.enemies = {{{rounded(draw.side() * 4.5f, 1), middle},
                         draw.rivals(std::lerp(0.35f, 0.65f, draw.hard()))}}};
}
RoadChunk standingSpikes(Draw& draw) {
    const float x = draw.tenths(-2, 2);
    draw.lose(0.1f);
    return {.spikes = {{{x, x}, 2, middle}}};
}
RoadChunk twoSpikes(Draw& draw) {
    const float x = draw.tenths(-1.5f, 1.5f);
    draw.lose(0.15f);
    return {.spikes = {{{x - 4.5f, x - 4.5f}, 2, middle}, {{x + 4.5f, x + 4.5f}, 2, middle}}};
}
RoadChunk rollingSpikes(Draw& draw) {
    const float x = draw.side() * 5.5f;
    draw.lose(0.15f);
    return {.spikes = {{{x, -x}, draw.tenths(std::lerp(3.4f, 2.2f, draw.hard()), 3.6f), middle}}};
}
RoadChunk saw(Draw& draw) {
    const float x = draw.side() * 5.5f;
    draw.lose(0.15f);
    return {.saws = {{{x, -x}, draw.tenths(std::lerp(3, 1.8f, draw.hard()), 3.2f), middle}}};
}
RoadChunk gate(Draw& draw) {  // two that leave now the middle free, now the sides
    const float seconds = draw.tenths(std::lerp(2.8f, 1.8f, draw.hard()), 3);
    draw.lose(0.2f);
    return {.saws = {{{-6, -2}, seconds, middle}, {{6, 2}, seconds, middle}}};
}
RoadChunk guardedSaw(Draw& draw) {
    const float side = draw.side();
    const int amount = draw.rivals(std::lerp(0.2f, 0.4f, draw.hard()));
    draw.lose(0.1f);
    return {.saws = {{{side * 6, side * 1}, draw.tenths(1.8f, 2.6f), 7}},
            .enemies = {{{-side * 4.5f, 16}, amount}}};
}
RoadChunk slalom(Draw& draw) {
    const float side = draw.side();
    draw.lose(0.2f);
    return {.spikes = {{{side * 4, side * 4}, 2, 4},
                       {{side * 1, side * 1}, 2, 4},
                       {{-side * 4, -side * 4}, 2, 19},
                       {{-side * 1, -side * 1}, 2, 19}}};
}
RoadChunk twoGroups(Draw& draw) {
    const float share = std::lerp(0.2f, 0.32f, draw.hard());
    const int left = draw.rivals(share), right = draw.rivals(share);
    return {.enemies = {{{-5, 8}, left}, {{5, 18}, right}}};
}

RoadChunk threeSaws(Draw& draw) {
    const float side = draw.side() * 5, seconds = draw.tenths(2.4f, 3.2f);
    draw.lose(0.3f);
    return {.saws = {{{side, 0}, seconds, 3}, {{-side, 0}, seconds, 12}, {{side, 0}, seconds, 21}}};
}
RoadChunk threeGroups(Draw& draw) {
    const float share = std::lerp(0.14f, 0.22f, draw.hard());
    const int left = draw.rivals(share), among = draw.rivals(share), right = draw.rivals(share);
    return {.enemies = {{{-5.5f, 4}, left}, {{0, 12}, among}, {{5.5f, 20}, right}}};
}
RoadChunk chased(Draw& draw) {  // spikes drive the squad towards the rivals
    const float side = draw.side();
    const int amount = draw.rivals(std::lerp(0.2f, 0.35f, draw.hard()));
    draw.lose(0.1f);
    return {.spikes = {{{side * 2, side * 6.5f}, draw.tenths(2, 2.8f), 6}},
            .enemies = {{{-side * 5, 18}, amount}}};
}

struct Kind {
    int from;
    RoadChunk (*draw)(Draw&);
};
const Kind kinds[] = {{1, group},      {2, standingSpikes}, {4, groupAside}, {6, rollingSpikes}, {9, saw},
                      {13, twoSpikes}, {17, twoGroups},     {21, gate},      {26, guardedSaw},   {31, slalom},
                      {40, threeSaws}, {50, threeGroups},   {62, chased}};
constexpr int multipliesFrom = 3, surprisesFrom = 24;

Doors drawDoors(Draw& draw, bool first) {
    Doors doors;
    doors.randomBonuses =
        !first && draw.number >= surprisesFrom && draw.number % 4 == 0 && randomChance(0.3f, draw.chance);
    const auto add = [&](int least, int most) {
        return Bonus{Bonus::Type::Add, 5 * draw.chance.wholeNumber(least / 5, most / 5 + 1)};
    };
    doors.leftBonus = add(10, 15);
    doors.rightBonus = add(20, 30);
    if (!first && draw.number >= multipliesFrom && draw.squad < 70 &&
        randomChance(std::lerp(0.4f, 0.65f, draw.hard()), draw.chance))
        doors.rightBonus = {Bonus::Type::Multiply, draw.squad < 20 && draw.number > 8 ? 3 : 2};
    const float now = draw.squad;
    draw.squad +=
        (float(doors.leftBonus.runnersToAdd(int(now))) + 2 * float(doors.rightBonus.runnersToAdd(int(now)))) /
        3;
    if (randomChance(0.5f, draw.chance)) std::swap(doors.leftBonus, doors.rightBonus);
    return doors;
}

LevelSequence drawLevel(int number, Random& chance) {
    Draw draw{number, chance, float(firstSquad) + 0.3f * float(number)};
    LevelSequence level{
        {{.length = firstStretch}, {.doors = drawDoors(draw, true)}, {.doors = drawDoors(draw, false)}}};
    const Kind* last = nullptr;
    for (int i = 0; i < challenges; i++) {
        const Kind* kind = &recipeFor(number, kinds, last, chance);
        if (i > 0 && kind == last) {  // the new one comes once or twice
            std::vector<const Kind*> others;
            for (const Kind& one : kinds)
                if (one.from <= number && &one != last) others.push_back(&one);
            if (!others.empty()) kind = pick(others, chance);
        }
        last = kind;
        level.chunks.push_back(kind->draw(draw));
        if (i < 2) level.chunks.push_back({.doors = drawDoors(draw, false)});
    }
    return level;
}

// ---- Whether it is fair

struct Fairness {
    float least = 1;            // the share of wins of whoever wins least often
    float idle = 0;             // the same of who only looks on
    float idleSeconds = 1000;   // how long that lasts at least
    float best = 0, other = 0;  // runners that are left to a good player, and to the others
};
// Not looked at any further once somebody wins less often than `enough`.
Fairness fairnessOf(const LevelSequence& level, int number, int runs, float enough) {
    Fairness found;
    for (int seed = 1; seed <= runs; seed++) {
        const Played idle = play(level, firstSquad, {.name = "idle", .steers = false}, uint64_t(seed));
        found.idle += float(idle.won) / float(runs);
        if (!idle.won) found.idleSeconds = std::min(found.idleSeconds, idle.seconds);
    }
    for (size_t i = players.size(); i-- > 0 && found.least >= enough;)
        for (int squad : {firstSquad, largestSquad(number)}) {
            int won = 0, left = 0;
            for (int seed = 1; seed <= runs; seed++) {
                const Played played = play(level, squad, players[i], uint64_t(seed));
                won += played.won;
                left += played.runners;
            }
            found.least = std::min(found.least, i > 0 || won == runs ? float(won) / float(runs) : 0);
            (i > 0 ? found.other : found.best) +=
                float(left) / float(2 * runs * (i > 0 ? int(players.size()) - 1 : 1));
        }
    return found;
}

std::string numberText(float value) { return toText(rounded(value, 1)); }
std::string textOf(const Patrol& one) {
    return formatText("{{minMaxX: [{0}, {1}], patrolDuration: {2}, z: {3}}}", numberText(one.minMaxX.x),
                      numberText(one.minMaxX.y), numberText(one.patrolDuration), numberText(one.z));
}
std::string textOf(const Group& one) {
    return formatText("{{at: [{0}, {1}], amount: {2}}}", numberText(one.at.x), numberText(one.at.y),
                      one.amount);
}
std::string textOf(const RoadChunk& chunk) {
    std::vector<std::string> parts;
    if (chunk.length != RoadChunk().length) parts.push_back("length: " + toText(chunk.length));
    const auto list = [&](const char* name, const auto& things) {
        if (things.empty()) return;
        parts.push_back(std::string(name) + ": " +
                        listText(things, [](const auto& one) { return textOf(one); }));
    };
    if (chunk.doors) {
        parts.push_back(chunk.doors->randomBonuses
                            ? "doors: {randomBonuses: true}"
                            : formatText("doors: {{leftBonus: {0}, rightBonus: {1}}}",
                                         chunk.doors->leftBonus.text(), chunk.doors->rightBonus.text()));
    }
    list("spikes", chunk.spikes);
    list("saws", chunk.saws);
    list("enemies", chunk.enemies);
    std::string text;
    for (const std::string& part : parts) text += (text.empty() ? "" : ", ") + part;
    return "{" + text + "}";
}

// No door promises more than a squad can hold.
bool hasRoom(const LevelSequence& level) {
    int most = firstSquad;
    for (const RoadChunk& chunk : level.chunks)
        if (chunk.doors && !chunk.doors->randomBonuses)
            most += std::max(chunk.doors->leftBonus.runnersToAdd(most),
                             chunk.doors->rightBonus.runnersToAdd(most));
    return most <= mostRunners;
}

TEST(CrowdLevels, DISABLED_Write) {
    Random chance(7);
    std::string file = "# Made by levels_test.cpp.\n";
    for (int number = 1; number <= levelCount; number++) {
        const float enough = std::lerp(0.95f, 0.6f, hardness(number));
        const LevelSequence level = drawnLevel([&](int) { return std::optional(drawLevel(number, chance)); },
                                               [&](const LevelSequence& drawn) {
                                                   const Fairness fair = fairnessOf(drawn, number, 6, enough);
                                                   return hasRoom(drawn) && fair.least >= enough &&
                                                          fair.idle < 0.3f && fair.idleSeconds >= 10 &&
                                                          fair.best >= 20 && fair.best > fair.other * 1.1f;
                                               });
        file +=
            "- {chunks: " + listText(level.chunks, [](const RoadChunk& one) { return textOf(one); }) + "}\n";
    }
    writeFile("games/runners/crowd_runner/levels.data", file);
}

TEST(CrowdLevels, AllCanBeWonAndNoneByLookingOn) {
    const auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    const auto levels = loadData<std::vector<LevelSequence>>("games/runners/crowd_runner/levels.data");
    ASSERT_EQ(levels->size(), levelCount);
    for (const LevelSequence& level : *levels) EXPECT_TRUE(hasRoom(level)) << &level - levels->data();
    for (int number = 1; number <= levelCount; number += number < 5 ? 1 : 25) {
        const Fairness fair = fairnessOf(levels->at(number - 1), number, 2, 0);
        EXPECT_GE(fair.least, 0.5f) << number;
        EXPECT_GE(fair.idleSeconds, 10) << number;
        EXPECT_LT(fair.idle, 1) << number;
    }
}

}  // namespace
}  // namespace runners::crowd_runner
