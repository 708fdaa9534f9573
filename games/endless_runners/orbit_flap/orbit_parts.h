/*
 * Ties the general runner classes of the kit to this game: each class overrides runner() to return
 * the same orbitFlap(), so coins, score and chosen character are shared between shop, gifts,
 * screens and play. Selecting a character in the carousel sends ChangeCharacter, by which the
 * running game can replace its player.
 */
#pragma once
// What orbit flap shares with the other runners, under its own names.
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace endless_runners::orbit_flap {

Runner& orbitFlap();

using OrbitFlapGameState = RunnerState;

class OrbitFlapCharacter : public RunnerCharacter {
public:
    Runner& runner() const override { return orbitFlap(); }
    FIELDS_OF(RunnerCharacter)
};

class OrbitFlapCharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return orbitFlap(); }
    FIELDS_OF(RunnerCharacters)
};

class OrbitFlapCharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return orbitFlap(); }
    // Static, so that listeners can subscribe without having the carousel at hand.
    static inline Signal<int> ChangeCharacter;  // the one that is chosen now

    // The number is read back from the runner, not from the character passed in, so the choice
    // must already be stored there when this is called.
    void selected(RunnerCharacter&) override { ChangeCharacter(runner().character()); }
    void laidOut(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel)
};

class OrbitFlapSoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return orbitFlap(); }
    // Set in created(), so sounds can't be played through it earlier.
    static inline Ref<OrbitFlapSoundManager> Instance;

    RunnerSound explosion, collectItem;
    RunnerSound flap, caw;  // the wings, and a crow that is born

    void created() override;
    FIELDS_OF(RunnerSounds, explosion, collectItem, flap, caw)
};

class OrbitFlapDailyRewardController : public RunnerGift {
public:
    Runner& runner() const override { return orbitFlap(); }
    FIELDS_OF(RunnerGift)
};

class OrbitFlapRewardUIController : public RunnerGiftShow {
public:
    Runner& runner() const override { return orbitFlap(); }
    FIELDS_OF(RunnerGiftShow)
};

class OrbitFlapUIManager : public RunnerScreens {
public:
    Runner& runner() const override { return orbitFlap(); }
    FIELDS_OF(RunnerScreens)
};

}  // namespace endless_runners::orbit_flap
