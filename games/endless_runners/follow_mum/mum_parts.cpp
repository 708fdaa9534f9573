/*
 * Sets up the runner that the game's parts share, puts a young one beside each character laid out,
 * and lets the followers collect coins.
 */
#include "games/endless_runners/follow_mum/mum_parts.h"

#include "engine/physics/events.h"
#include "games/kit/name_has.h"

namespace endless_runners::follow_mum {

Runner& followMum() {
    // Made at the first call; later calls get the same one, so score and coins stay together.
    static Runner runner({
        .coinsKey = "PELLMAR_COINS",
        .characterKey = "PELLMAR_CURRENT_CHARACTER",
        .giftKey = "PELLMAR_NEXT_DAILY_REWARD_TIME",
        .giftTime = 1.5f,
    });
    return runner;
}

void FM_CharacterScroller::laidOut(RunnerCharacter& character) {
    copy(character.get<FM_Character>()->Follower, Ref<Object>(character.object()))->setLocalPosition(youngAt);
}

void FM_CoinController::overlapEnter(const Overlap& overlap) {
    if (stop || !nameHas(overlap.other, "Follower")) return;
    // Counted at the touch; the flight afterwards is only for show.
    followMum().addCoins(1);
    auto& sounds = *FM_SoundManager::Instance;
    sounds.PlaySound(sounds.coin);
    GoUp({});
    destroyAfter(object(), flightTime);
}

void FM_SoundManager::created() {
    RunnerSounds::created();
    Instance = *this;
}

}  // namespace endless_runners::follow_mum
