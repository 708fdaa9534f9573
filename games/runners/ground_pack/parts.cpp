/*
 * Holds the one Runner that ground pack's classes share, prices the characters by their names, and
 * plays sounds by name.
 */
#include "games/runners/ground_pack/parts.h"

#include "engine/base/text.h"
#include "games/kit/sound_named.h"
#include "games/runners/ground_pack/player.h"

namespace runners::ground_pack {

Runner& groundPack() {
    static Runner runner({.coinsKey = "ER_Coin",
                          .characterKey = "ER_CCURRENT_CHARACTER",
                          .swipeHeight = 30,
                          .tintLocked = true});
    return runner;
}

void ER_Character::created() {
    const std::string& name = object().name;
    // Only the part before the bracket counts: 2(Clone) costs 30. A name that is no number counts
    // as 0 and costs 10.
    price = 10 * parseInt(name.substr(0, name.find('('))).value_or(0) + 10;
}

void ER_CharacterScroller::selected(RunnerCharacter&) { ER_PlayerController::Instance->RefreshCharacter(); }

void ER_SoundManager::PlaySound(const std::string& name) {
    if (const Sound sound = soundNamed(SoundList, name)) sfxSource->playOnce(sound);
}

// The cast is unchecked, so the current sounds must be an ER_SoundManager.
void playSound(const std::string& name) { static_cast<ER_SoundManager&>(*RunnerSounds::any).PlaySound(name); }

}  // namespace runners::ground_pack
