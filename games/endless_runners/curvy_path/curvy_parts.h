/*
 * Fits the shared runner classes to curvy path. Those that need the game's Runner override
 * runner() to return curvyPath(), so the characters, shop, sounds and gifts all work on the same
 * one. The ball's code reaches in through CurvyPath_SoundManager::Instance, and the scroller
 * reaches out by dressing the ball.
 */
#pragma once
// What curvy path shares with the other runners, under its own names.
#include "games/kit/runner_coin.h"
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace endless_runners::curvy_path {

Runner& curvyPath();

using CurvyPath_GameState = RunnerState;

class CurvyPath_Character : public RunnerCharacter {
public:
    Runner& runner() const override { return curvyPath(); }
    FIELDS_OF(RunnerCharacter)
};

class CurvyPath_CharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return curvyPath(); }
    FIELDS_OF(RunnerCharacters)
};

// The ball that is chosen lies on the road at once.
class CurvyPath_CharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return curvyPath(); }
    // Passes the choice on to the ball's dress, so a player's ball must be there to be found.
    void selected(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel)
};

class CurvyPath_SoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return curvyPath(); }
    // One for the whole program, and a sound manager created later takes the place of the earlier
    // one.
    static inline Ref<CurvyPath_SoundManager> Instance;

    // Played when a ball of the right colour is passed, and when a slope changes the colour.
    RunnerSound score, jump;

    void created() override;
    FIELDS_OF(RunnerSounds, score, jump)
};

class CurvyPath_DailyRewardController : public RunnerGift {
public:
    Runner& runner() const override { return curvyPath(); }
    FIELDS_OF(RunnerGift)
};

class CurvyPath_RewardUIController : public RunnerGiftShow {
public:
    Runner& runner() const override { return curvyPath(); }
    FIELDS_OF(RunnerGiftShow)
};

}  // namespace endless_runners::curvy_path
