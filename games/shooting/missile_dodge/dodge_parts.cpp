#include "games/shooting/missile_dodge/dodge_parts.h"

#include "core/state/local_prefs.h"
#include "games/shooting/missile_dodge/plane.h"

namespace shooting::missile_dodge {

Runner& skyduel() {
    static Runner runner({
        .coinsKey = "EM_WENDRISK_COINS",
        .characterKey = "EM_WENDRISK_CURRENT_CHARACTER",
        .firstCoins = 10,
        .soundsAtOnce = 7,
        .soundPart = 0.7f,
        .tintLocked = true,
    });
    return runner;
}

const Upgrade shieldTime{"EM_ST_LEVEL_KEY", 5, 50};
const Upgrade turningSpeed{"EM_TS_LEVEL_KEY", 150, 500};

int Upgrade::level() const { return std::clamp(LocalPrefs::GetInt(key, 1), 1, highest); }
void Upgrade::raise() const { LocalPrefs::SetInt(key, std::min(level() + 1, highest)); }

void E_M_CharacterScroller::selected(RunnerCharacter&) { E_M_PlayerController::Instance->dress(); }

void Wendrisk::E_M_SoundManager::created() {
    RunnerSounds::created();
    Instance = *this;
}

}  // namespace shooting::missile_dodge
