/*
 * Builds the one Runner that temple() hands out, made on the first call and shared from then on,
 * and points Instance at the sounds component once its base is created.
 */
#include "games/endless_runners/temple_escape/temple_parts.h"

namespace endless_runners::temple_escape {

Runner& temple() {
    static Runner runner({
        .coinsKey = "TempleEscapeCoin",
        .characterKey = "TempleEscapeCoinCharacter",
        .giftKey = "TES_PELLMAR_NEXT_DAILY_REWARD_TIME",
        .firstCoins = 500,
        .giftText = "领取奖励",
        .growBox = 20,
        .swipeHeight = 30,
        .tintLocked = true,
    });
    return runner;
}

void TempleEscapeManager::created() {
    RunnerSounds::created();
    Instance = *this;
}

}  // namespace endless_runners::temple_escape
