/*
 * Ties the shared runner kit to this game: each component here derives from a kit class and
 * overrides runner() to return the same temple() object. Keys, coins and other settings therefore
 * come from one place, and a class that returned another Runner would work on separate ones. The
 * sounds component is also reachable through a static Instance.
 */
#pragma once
// What temple escape shares with the other runners, under its own names.
#include "games/kit/runner_coin.h"
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace endless_runners::temple_escape {

Runner& temple();

using TES_GameState = RunnerState;

class TES_Character : public RunnerCharacter {
public:
    // The same number as firstCoins in temple().
    TES_Character() { price = 500; }
    Runner& runner() const override { return temple(); }
    FIELDS_OF(RunnerCharacter)
};

class TES_CharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return temple(); }
    FIELDS_OF(RunnerCharacters)
};

// In a scene of its own. Whoever is chosen there runs at once.
class TES_CharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return temple(); }
    FIELDS_OF(RunnerCarousel)
};

class TempleEscapeManager : public RunnerSounds {
public:
    Runner& runner() const override { return temple(); }
    // Set in created(). The runner and the traps dereference it without a check, so it must exist
    // before they play a sound.
    static inline Ref<TempleEscapeManager> Instance;

    RunnerSound jump, doubleJump, turn, slowed, fallen, burnt, shot;

    void created() override;
    FIELDS_OF(RunnerSounds, jump, doubleJump, turn, slowed, fallen, burnt, shot)
};

class TES_DailyRewardController : public RunnerGift {
public:
    Runner& runner() const override { return temple(); }
    FIELDS_OF(RunnerGift)
};

class TES_RewardUIController : public RunnerGiftShow {
public:
    Runner& runner() const override { return temple(); }
    FIELDS_OF(RunnerGiftShow)
};

class TES_UIManager : public RunnerScreens {
public:
    Runner& runner() const override { return temple(); }
    FIELDS_OF(RunnerScreens)
};

}  // namespace endless_runners::temple_escape
