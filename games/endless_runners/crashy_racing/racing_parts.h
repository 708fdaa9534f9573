#pragma once
// What crashy racing shares with the other runners, under its own names.
#include "games/kit/runner_coin.h"
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace endless_runners::crashy_racing {

Runner& crashyRacing();

using RAC_GameState = RunnerState;

class RAC_Character : public RunnerCharacter {
public:
    Runner& runner() const override { return crashyRacing(); }
    FIELDS_OF(RunnerCharacter)
};

class RAC_CharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return crashyRacing(); }
    FIELDS_OF(RunnerCharacters)
};

// The car that is chosen stands on the road at once.
class RAC_CharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return crashyRacing(); }
    void selected(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel)
};

class RAC_CoinController : public RunnerCoin {
public:
    FIELDS_OF(RunnerCoin)
};

namespace Pellmar {

class RAC_SoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return crashyRacing(); }
    static inline Ref<RAC_SoundManager> Instance;

    RunnerSound hitGold;

    void created() override;
    FIELDS_OF(RunnerSounds, hitGold)
};

class RAC_DailyRewardController : public RunnerGift {
public:
    Runner& runner() const override { return crashyRacing(); }
    FIELDS_OF(RunnerGift)
};

class RAC_RewardUIController : public RunnerGiftShow {
public:
    Runner& runner() const override { return crashyRacing(); }
    FIELDS_OF(RunnerGiftShow)
};

// Keeps a picture of the crash.
class RAC_ScreenshotSharer : public Component {
public:
    Picture CapturedScreenshot;

    void created() override;
    FIELDS()

private:
    Routine capture();
};

}  // namespace Pellmar

}  // namespace endless_runners::crashy_racing
