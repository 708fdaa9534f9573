#pragma once
// What hover runner shares with the other runners, under its own names.
#include "games/kit/runner_coin.h"
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace endless_runners::hover_runner {

Runner& skimvault();

using SkimvaultGameState = RunnerState;

// A child named "…Trail" marks where its trail begins, any other one a laser beam.
class SkimvaultCharacter : public RunnerCharacter {
public:
    Runner& runner() const override { return skimvault(); }
    FIELDS_OF(RunnerCharacter)
};

class SkimvaultCharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return skimvault(); }
    FIELDS_OF(RunnerCharacters)
};

// The craft that is chosen floats over the course at once.
class SkimvaultCharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return skimvault(); }
    void selected(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel)
};

namespace Pellmar {

class SkimvaultSoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return skimvault(); }
    static inline Ref<SkimvaultSoundManager> Instance;

    RunnerSound item, power, objectExplore, topple, scenery, fallen;

    void created() override;
    FIELDS_OF(RunnerSounds, item, power, objectExplore, topple, scenery, fallen)
};

class SkimvaultDailyRewardController : public RunnerGift {
public:
    Runner& runner() const override { return skimvault(); }
    FIELDS_OF(RunnerGift)
};

class SkimvaultRewardUIController : public RunnerGiftShow {
public:
    Runner& runner() const override { return skimvault(); }
    FIELDS_OF(RunnerGiftShow)
};

}  // namespace Pellmar

}  // namespace endless_runners::hover_runner
