#pragma once
// What the endless runners have in common, apart from any screen: the state of a round, coins and characters.
// Each runner has one for as long as the app runs, and says in its rules how it differs from the others.
//
// Its scene holds `ui/game` and a RunnerGame, RunnerScreens, RunnerSounds, RunnerGift with RunnerGiftShow,
// and RunnerCharacters with RunnerCarousel. A runner derives its own classes from them, which name its Runner
// and may answer selected() and ended().
#include "engine/world/signal.h"
#include "games/kit/coin_shop.h"

enum class RunnerState { Prepare, Playing, Paused, Revive, PreGameOver, GameOver };

// How one runner differs from the others.
struct RunnerRules {
    std::string coinsKey, characterKey, giftKey;  // in the stored settings
    int firstCoins = 0;
    std::string giftText = "领取奖励!";  // when the gift is due

    float growBox = 0;   // of the gift box before it opens; 0: it only shakes
    float giftTime = 3;  // seconds that a counted gift stays

    // Of one sound, so many are heard together, each quieter than the one before. 0: no limit.
    int soundsAtOnce = 0;
    float soundPart = 1;  // of its length, for which a sound counts

    int swipeHeight = 0;      // the most that a swipe in the shop may go up or down, in pixels; 0: any
    bool tintLocked = false;  // characters that are not owned yet are dark shapes
};

class Runner {
public:
    explicit Runner(RunnerRules rules) : rules(std::move(rules)) {}
    RunnerRules rules;

    // ---- One round
    RunnerState state() const { return now; }
    void enter(RunnerState state);                  // the same one again changes nothing
    Signal<RunnerState, RunnerState> stateChanged;  // the new one, the old one
    int score = 0;
    int rounds = 0;  // that ended since the app started
    void prepare();  // for a scene that opens

    // ---- What stays
    Purse purse();
    int coins() { return purse().amount(); }
    void addCoins(int count) { purse().add(count); }
    Signal<int> coinsChanged;  // all that there are now

    int character() const;  // as stored: the list of characters may have become shorter
    void select(int character);

private:
    RunnerState now = RunnerState::Prepare;
};
