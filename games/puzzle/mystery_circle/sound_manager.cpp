/*
 * Turns cues and streaks into places in the sound manager's clip lists.
 */
#include "games/puzzle/mystery_circle/sound_manager.h"

#include "engine/base/random.h"

namespace puzzle::mystery_circle {

namespace {
constexpr int grandCombo = 10, grandComboSound = 9;
}

void play(Cue cue) {
    MysteryCircle_SoundManager::Instance()->GameSound(int(cue) +
                                                      (cue == Cue::breaking ? randomInt(0, 2) : 0));
}

void playCombo(int combo) {
    // A streak of 2 plays sound 0, one of 9 plays 7, and 10 or more play 9.
    MysteryCircle_SoundManager::Instance()->ComboSound(combo < grandCombo ? combo - 2 : grandComboSound);
}

}  // namespace puzzle::mystery_circle
