#pragma once
// What sky hover shares with the other runners, under its own names.
#include "games/kit/runner_coin.h"
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace runners::sky_hover {

Runner& skyHover();

using SkyHoverGameState = RunnerState;

class SkyHoverCharacterInfo : public RunnerCharacter {
public:
    Runner& runner() const override { return skyHover(); }
    Ref<Object> leftTrail, rightTrail;  // where the craft's two trails begin
    FIELDS_OF(RunnerCharacter, leftTrail, rightTrail)
};

class SkyHoverCharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return skyHover(); }
    FIELDS_OF(RunnerCharacters)
};

// The craft that is chosen stands on the start page at once.
class SkyHoverCharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return skyHover(); }
    void selected(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel)
};

class SkyHoverSoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return skyHover(); }
    FIELDS_OF(RunnerSounds)
};

}  // namespace runners::sky_hover
