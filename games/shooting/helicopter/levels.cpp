#include "games/shooting/helicopter/levels.h"

namespace shooting::helicopter {

namespace {
using enum EnemyKind;
using Does = Step::Does;

constexpr Step comrade{.does = Does::sendFriend}, obstacles{.does = Does::showObstacles};
constexpr Step towers{.does = Does::showTowers}, boss{.does = Does::showBoss};
constexpr Step group(int number) { return {.does = Does::showGroup, .number = number}; }
constexpr Step extra(EnemyKind kind) { return {.does = Does::extra, .kind = kind}; }
constexpr Step volley(int number, EnemyKind kind) {
    return {.does = Does::volley, .kind = kind, .number = number};
}
constexpr Step wait(float seconds) { return {.does = Does::wait, .seconds = seconds}; }
constexpr Step waitAsFor(EnemyKind kind) { return {.does = Does::waitAsFor, .kind = kind}; }

const Level levels[lastLevel] = {
    {.main = T2,
     .phaseLimit = 21,
     .bonusPause = 4.5f,
     .otherBoss = false,
     .events = {{{3}, {comrade}},
                {{8}, {comrade, group(3), group(2), group(1)}},
                {{13}, {comrade, waitAsFor(T1), extra(T1), wait(1), group(0)}},
                {{15}, {comrade, obstacles}},
                {{16}, {waitAsFor(T1), extra(T1)}},
                {{19}, {comrade, group(0)}}}},
    {.main = T2,
     .phaseLimit = 25,
     .bonusPause = 6.5f,
     .otherBoss = false,
     .events = {{{4, 16}, {comrade, group(0)}},
                {{5, 14, 18}, {volley(3, T1)}},
                {{9}, {comrade, group(0), group(1)}},
                {{11}, {comrade, group(2), group(3)}},
                {{19}, {comrade, obstacles}}}},
    {.main = T1,
     .phaseLimit = 26,
     .bonusPause = 6.5f,
     .otherBoss = true,
     .events = {{{4, 8}, {comrade, group(0)}},
                {{5, 14}, {volley(3, T2)}},
                {{11}, {comrade, group(1), group(2)}},
                {{16}, {comrade, group(0), towers}},
                {{18}, {comrade, extra(T3), waitAsFor(T2), extra(T2)}},
                {{19}, {obstacles, wait(2)}},
                {{24}, {extra(T3)}}}},
    {.main = T1,
     .phaseLimit = 35,
     .bonusPause = 6.5f,
     .otherBoss = true,
     .events = {{{4}, {comrade, group(0), group(1)}},
                {{5, 14}, {volley(2, T3)}},
                {{8}, {comrade, group(0)}},
                {{11}, {comrade, group(0), towers}},
                {{16}, {comrade, obstacles, wait(2)}},
                {{18}, {comrade, extra(T2), waitAsFor(T3), extra(T3)}},
                {{19}, {extra(T3)}},
                {{24}, {obstacles, wait(2)}}}},
    {.main = T1,
     .phaseLimit = 26,
     .bonusPause = 6.5f,
     .otherBoss = false,
     .events = {{{3, 7}, {comrade, group(0)}},
                {{5, 14}, {volley(3, T3)}},
                {{11}, {comrade, group(0), towers}},
                {{16}, {comrade, obstacles, wait(2)}},
                {{18}, {comrade, extra(T2), waitAsFor(T3), extra(T3)}},
                {{19}, {extra(T3)}},
                {{24}, {obstacles, wait(2)}}}},
    {.main = T1,
     .phaseLimit = 26,
     .bonusPause = 6.5f,
     .otherBoss = false,
     .events = {{{4, 8}, {comrade, group(0)}},
                {{5, 14}, {volley(4, T3)}},
                {{11}, {comrade, group(0), towers}},
                {{16}, {comrade, obstacles, wait(2)}},
                {{18}, {comrade, group(0), waitAsFor(T3), extra(T3), waitAsFor(T3), extra(T3)}},
                {{19}, {boss, wait(3)}},
                {{24}, {obstacles, wait(2)}}}}};
}  // namespace

const Level& levelScript(int level) { return levels[level - 1]; }

}  // namespace shooting::helicopter
