/*
 * Sets up the runner of this game and makes the daily reward button sway while a gift can be
 * taken. temple() builds the runner at its first call and hands out the same one afterwards.
 */
#include "games/runner_templates_b/temple_escape/temple_parts.h"

namespace runner_templates_b::temple_escape {

namespace {
constexpr float sway = 3, swayTime = 0.5f;  // degrees, and seconds from one side to the other
}  // namespace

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

void TES_UIManager::frame() {
    RunnerScreens::frame();
    if (!dailyRewardBtn || !gift) return;
    // One full sway takes a second: +3 degrees at 0.25 s, -3 at 0.75 s. Without a gift the button
    // hangs straight.
    float angle = gift->CanRewardNow() ? sway * std::sin(gameTime() / swayTime * pi) : 0;
    dailyRewardBtn->setLocalAngles({0, 0, angle});
}

}  // namespace runner_templates_b::temple_escape
