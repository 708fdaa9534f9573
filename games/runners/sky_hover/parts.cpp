/*
 * Holds the one Runner that sky hover's parts share, made on first use, and prepares the craft
 * again whenever a character is selected.
 */
#include "games/runners/sky_hover/parts.h"

#include "games/runners/sky_hover/craft.h"

namespace runners::sky_hover {

Runner& skyHover() {
    static Runner runner({.coinsKey = "SkyHover_WENDRISK_COINS",
                          .characterKey = "WENDRISK_CURRENT_CHARACTER",
                          .tintLocked = true});
    return runner;
}

void SkyHoverCharacterScroller::selected(RunnerCharacter&) {
    SkyHoverPlayerController::Instance->PlayerPrepare();
}

}  // namespace runners::sky_hover
