#pragma once
// What follow mum shares with the other runners, under its own names.
#include "games/kit/runner_coin.h"
#include "games/kit/runner_game.h"
#include "games/kit/runner_shop.h"
#include "games/kit/runner_sounds.h"

namespace endless_runners::follow_mum {

Runner& followMum();

using FM_GameState = RunnerState;

// A mother, with one of her young.
class FM_Character : public RunnerCharacter {
public:
    Runner& runner() const override { return followMum(); }
    Ref<Object> Follower;
    FIELDS_OF(RunnerCharacter, Follower)
};

class FM_CharacterManager : public RunnerCharacters {
public:
    Runner& runner() const override { return followMum(); }
    FIELDS_OF(RunnerCharacters)
};

// The family that is chosen stands on the field at once.
class FM_CharacterScroller : public RunnerCarousel {
public:
    Runner& runner() const override { return followMum(); }
    Signal<int> ChangeCharacter;
    Vec3 youngAt{0.9f, 0, 0.3f};  // beside its mother

    void selected(RunnerCharacter& character) override { ChangeCharacter(character.characterSequenceNumber); }
    void laidOut(RunnerCharacter& character) override;
    FIELDS_OF(RunnerCarousel, ChangeCharacter, youngAt)
};

// Only the young collect it.
class FM_CoinController : public RunnerCoin {
public:
    void overlapEnter(const Overlap& overlap) override;
    FIELDS_OF(RunnerCoin)
};

class FM_SoundManager : public RunnerSounds {
public:
    Runner& runner() const override { return followMum(); }
    static inline Ref<FM_SoundManager> Instance;

    RunnerSound jump, zippy;
    std::vector<RunnerSound> right;  // one higher for each step on the way
    RunnerSound arrived;

    void created() override;
    FIELDS_OF(RunnerSounds, jump, zippy, right, arrived)
};

class FM_DailyRewardController : public RunnerGift {
public:
    Runner& runner() const override { return followMum(); }
    FIELDS_OF(RunnerGift)
};

class FM_RewardUIController : public RunnerGiftShow {
public:
    Runner& runner() const override { return followMum(); }
    FIELDS_OF(RunnerGiftShow)
};

class FM_UIManager : public RunnerScreens {
public:
    Runner& runner() const override { return followMum(); }
    FIELDS_OF(RunnerScreens)
};

}  // namespace endless_runners::follow_mum
