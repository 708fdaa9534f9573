/*
 * Draws a level as a row of groups of aliens and writes it out as text. A recipe gives the kinds,
 * and drawLevel adds groups of them until the level is long enough, with size, spacing and delay
 * set by the level's number, the pressure and chance. Work that a group leaves undone is carried
 * into the delay before the next.
 */
#include "games/shooting/alien_defence/level_maker.h"

#include "games/kit/level_recipes.h"
#include "games/kit/list_text.h"

namespace shooting::alien_defence {

namespace {
using enum AD_EnemyType;

const Recipe recipes[] = {
    {1, {NORMAL_ON_GROUND}},
    {4, {NORMAL_ON_GROUND, MELEE_ON_GROUND}},
    {5, {NORMAL_ON_GROUND, NORMAL_ON_AIR}},
    {7, {NORMAL_ON_GROUND, BOOM}},
    {9, {NORMAL_ON_GROUND, BIG_ON_GROUND}},
    {11, {BOOM, NORMAL_ON_AIR}},
    {13, {NORMAL_ON_AIR, BIG_ON_AIR}},
    {15, {MELEE_ON_GROUND, BOOM, NORMAL_ON_GROUND}},
    {17, {NORMAL_ON_GROUND, SHIP}},
    {20, {BIG_ON_GROUND, MELEE_ON_GROUND}},
    {23, {NORMAL_ON_AIR, BIG_ON_AIR, SHIP}},
    {26, {BIG_ON_GROUND, BIG_ON_AIR}},
    {29, {BOOM, SHIP}},
    {32, {NORMAL_ON_GROUND, NORMAL_ON_AIR, MELEE_ON_GROUND, BOOM}},
    {36, {BIG_ON_GROUND, BIG_ON_AIR, SHIP}},
};

struct Measure {
    float work;  // seconds that it takes to be rid of one
    int most;    // in one group
};
// In the order of AD_EnemyType, whose number is the index.
constexpr Measure measures[] = {{1.2f, 5}, {7.5f, 2}, {1.6f, 4}, {1, 4}, {1.2f, 5}, {6, 2}, {16, 1}};
}  // namespace

const Recipe& recipeAfter(const Recipe* last, int number, Random& chance) {
    return number < 4 ? recipes[0] : recipeFor(number, recipes, last, chance);
}

Level drawLevel(int number, const Recipe& recipe, float pressure, Random& chance) {
    // Grows fast at first: level 18 of 72 gives a root of 0.5 and so 49.5 seconds, the last one
    // 75.
    const float length = mix(24, 75, std::sqrt(float(number) / levelCount));
    Level level;
    float time = 0, owed = 0;
    // Each kind of the recipe comes once in its order, even if the time is up; only then does
    // chance choose.
    for (size_t group = 0; time < length || group < recipe.kinds.size(); group++) {
        const size_t kinds = recipe.kinds.size();
        const AD_EnemyType kind = group < kinds ? recipe.kinds[group] : pick(recipe.kinds, chance);
        const Measure& measure = measures[int(kind)];
        // Level 5 allows at most 2 of any kind, as 5 / 3 is cut to 1.
        const int most = std::min(measure.most, 1 + number / 3);
        const int amount = randomInt(std::max(most / 2, 1), most + 1, chance);
        const float apart =
            tenths(std::max(measure.work * randomFloat(0.5f, 1.1f, chance) / std::max(pressure, 1.0f), 0.4f));
        const float delay = tenths(std::max(owed, 0.5f));
        level.phases.push_back({kind, delay, amount, apart});
        // Four of 1.2 seconds' work at a pressure of 1 make 4.8; released 1 second apart they use
        // up 3, and 1.8 is left for the next delay.
        owed = float(amount) * measure.work / pressure - float(amount - 1) * apart;
        time += delay + float(amount - 1) * apart;
    }
    return level;
}

std::string textOf(const Level& level) {
    return "- {phases: " +
           listText(level.phases,
                    [](const Phase& phase) {
                        return formatText("{type: {0}, timeDelay: {1}, enemyAmount: {2}, spawnRate: {3}}",
                                          enumNames<AD_EnemyType>[size_t(phase.type)], phase.timeDelay,
                                          phase.enemyAmount, phase.spawnRate);
                    }) +
           "}\n";
}

}  // namespace shooting::alien_defence
