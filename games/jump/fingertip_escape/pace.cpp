/*
 * Raises the difficulty one level at a time, and draws gaps for obstacles that fit within a given
 * reach.
 */
#include "games/jump/fingertip_escape/pace.h"

#include <algorithm>

#include "engine/base/random.h"

namespace jump::fingertip_escape {

namespace {
constexpr float faster = 0.3f, sooner = 0.1f, soonest = 1;
constexpr int moreEnemies = 3;
constexpr int mostDraws = 100;
}  // namespace

void Pace::rise() {
    level++;
    speed += faster;
    obstacleSpeed += faster;
    mostEnemies += moreEnemies;
    mostKeys++;
    mostObstacles++;
    for (float* every : {&enemyEvery, &keyEvery, &obstacleEvery}) *every = std::max(*every - sooner, soonest);
    levelLasts += std::sqrt(float(level));
}

Gap drawGap(float reach, float least, float most) {
    for (int draw = 0; draw < mostDraws; draw++) {
        const float upper = randomFloat(-reach, reach), width = randomFloat(least, most);
        // An upper end of 1 and a width of 3 reach down to −2, inside a reach of 2.25, so the
        // middle is −0.5.
        if (upper - width > -reach) return {upper - width / 2, width};
    }
    // Fits as long as `least` is at most twice the reach.
    return {0, least};
}

}  // namespace jump::fingertip_escape
