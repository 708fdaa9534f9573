/*
 * Keeps a runner's round state in memory, and its coins and character in the stored settings.
 */
#include "games/kit/runner.h"

#include "core/state/local_prefs.h"

void Runner::enter(RunnerState state) {
    if (state == now) return;
    // Changed before the signal, so that listeners asking state() get the new one.
    RunnerState old = std::exchange(now, state);
    stateChanged(now, old);
}

void Runner::prepare() {
    now = RunnerState::Prepare;
    score = 0;
}

Purse Runner::purse() {
    // Both functions hold `this`: the purse must not outlive its Runner.
    return {[this] { return LocalPrefs::GetInt(rules.coinsKey, rules.firstCoins); },
            [this](int coins) {
                LocalPrefs::SetInt(rules.coinsKey, coins);
                coinsChanged(coins);
            }};
}

int Runner::character() const { return LocalPrefs::GetInt(rules.characterKey); }
void Runner::select(int character) { LocalPrefs::SetInt(rules.characterKey, character); }
