/*
 * Holds the one Runner that all parts of orbit flap share, with its storage keys and settings,
 * made on the first call of orbitFlap().
 */
#include "games/endless_runners/orbit_flap/orbit_parts.h"

#include "games/endless_runners/orbit_flap/orbit_player.h"

namespace endless_runners::orbit_flap {

Runner& orbitFlap() {
    static Runner runner({
        .coinsKey = "OrbitFlapCoin",
        .characterKey = "OrbitFlap_Character",
        .giftKey = "OrbitFlap_Time",
        .giftText = "你的奖励!",
        .growBox = 20,
        .soundsAtOnce = 7,
        .soundPart = 0.7f,
        .tintLocked = true,
    });
    return runner;
}

void OrbitFlapCharacterScroller::laidOut(RunnerCharacter& character) {
    // Characters in the carousel are only for show, so they must not fly or react to input.
    destroy(character.get<OrbitFlapPlayerController>());
}

void OrbitFlapSoundManager::created() {
    RunnerSounds::created();
    Instance = *this;
}

}  // namespace endless_runners::orbit_flap
