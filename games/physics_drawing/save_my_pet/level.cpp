/*
 * Makes the level of a later round out of a listed one: odd rounds are mirrored, and hives get
 * more and quicker bees up to a limit.
 */
#include "games/physics_drawing/save_my_pet/level.h"

#include <algorithm>

namespace physics_drawing::save_my_pet {
namespace {
constexpr int hardestRound = 3;
constexpr float sooner = 0.85f;  // each round's bees
}  // namespace

void mirror(Level& level) {
    for (Pup& one : level.pups) one.at.x *= -1;
    for (Hive& one : level.hives) one.at.x *= -1;
    for (Pit& one : level.pits) one.at *= -1;
    for (Thing& one : level.things) one.at.x *= -1, one.turn *= -1;
    for (Vec2& point : level.solution) point.x *= -1;
    std::ranges::reverse(level.pits);
}

// Works on its own copy, so the list stays as it was.
Level inRound(int round, Level level) {
    if (round % 2 == 1) mirror(level);
    if (round > 0) level.shown = false;
    const int harder = std::min(round, hardestRound);
    for (Hive& one : level.hives) {
        one.bees += harder;
        // In round 2 a delay of 2 seconds becomes 2 * 0.85 * 0.85 = 1.445.
        one.delay *= std::pow(sooner, float(harder));
    }
    return level;
}

}  // namespace physics_drawing::save_my_pet
