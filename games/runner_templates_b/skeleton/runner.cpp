/*
 * Keeps a runner game's state, score, coins and characters. State and score live in memory, while
 * coins, the chosen character and ownership are read from and written to LocalPrefs at each call,
 * under the keys in rules.
 */
#include "games/runner_templates_b/skeleton/runner.h"

#include "core/state/local_prefs.h"

namespace runner_templates_b {

void Runner::enter(RunnerState state) {
    if (state == now) return;
    // The new state is in place before stateChanged runs, so a handler that asks for it gets the
    // new one.
    RunnerState old = std::exchange(now, state);
    stateChanged(now, old);
}

void Runner::prepare() {
    now = RunnerState::Prepare;
    score = 0;
}

int Runner::coins() const { return LocalPrefs::GetInt(rules.coinsKey, rules.firstCoins); }

void Runner::addCoins(int count) {
    LocalPrefs::SetInt(rules.coinsKey, coins() + count);
    coinsChanged(coins());
}

int Runner::character() const { return LocalPrefs::GetInt(rules.characterKey); }
void Runner::select(int character) { LocalPrefs::SetInt(rules.characterKey, character); }
bool Runner::owns(const std::string& character) const { return LocalPrefs::GetInt(character) == 1; }

bool Runner::buy(const std::string& character, int price) {
    // Ownership is checked before the price, so buying a character twice costs nothing the second
    // time.
    if (owns(character)) return true;
    if (coins() < price) return false;
    LocalPrefs::SetInt(character, 1);
    removeCoins(price);
    return true;
}

}  // namespace runner_templates_b
