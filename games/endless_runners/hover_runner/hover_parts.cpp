#include "games/endless_runners/hover_runner/hover_parts.h"

#include "games/endless_runners/hover_runner/hover_player.h"

namespace endless_runners::hover_runner {

Runner& skimvault() {
    static Runner runner({
        .coinsKey = "SkimvaultCoin",
        .characterKey = "SKIMVAULT_PELLMAR_CURRENT_CHARACTER",
        .giftKey = "SKIMVAULT_PELLMAR_NEXT_DAILY_REWARD_TIME",
        .giftTime = 1,
        .tintLocked = true,
    });
    return runner;
}

void SkimvaultCharacterScroller::selected(RunnerCharacter&) {
    findOne<SkimvaultPlayerController>()->RefreshChara();
}

void Pellmar::SkimvaultSoundManager::created() {
    RunnerSounds::created();
    Instance = *this;
}

}  // namespace endless_runners::hover_runner
