/*
 * Sets up the Runner that the curvy path parts share, and ties the shop and the sounds to the ball
 * in play.
 */
#include "games/endless_runners/curvy_path/curvy_parts.h"

#include "games/endless_runners/curvy_path/curvy_ball.h"

namespace endless_runners::curvy_path {

Runner& curvyPath() {
    static Runner runner({
        .coinsKey = "CurvyPath_PELLMAR_COINS",
        .characterKey = "CurvyPath_PELLMAR_CURRENT_CHARACTER",
        .giftKey = "PELLMAR_NEXT_DAILY_REWARD_TIME",
        .giftText = "点击领取!",
        .soundsAtOnce = 7,
        .soundPart = 0.2f,
    });
    return runner;
}

void CurvyPath_CharacterScroller::selected(RunnerCharacter& character) {
    findOne<CurvyPath_PlayerBallController>()->dress(character);
}

void CurvyPath_SoundManager::created() {
    RunnerSounds::created();
    // The ball plays its sounds through Instance, so this must have run before the first score or
    // slope.
    Instance = *this;
}

}  // namespace endless_runners::curvy_path
