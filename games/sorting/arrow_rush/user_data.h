#pragma once
// The level reached and the coins owned, in the stored settings.
#include <algorithm>

#include "core/state/local_prefs.h"

namespace sorting::arrow_rush {

struct ArrowRushUserData {
    static constexpr const char *LAST_LEVEL = "ArrowRushlast_level", *COIN_NUMBER = "ArrowRushcoin_number";
    static constexpr float firstCoins = 50;
    static constexpr int most = 9'999'999;  // of either, whatever is stored

    static int GetLastLevel() { return std::clamp(LocalPrefs::GetInt(LAST_LEVEL), 0, most); }  // from 0
    static void SetLastLevel(int lvl) { LocalPrefs::SetInt(LAST_LEVEL, lvl); }

    static float GetCoins() { return bounded(LocalPrefs::GetFloat(COIN_NUMBER, firstCoins)); }
    static void SetCoins(float coins) { LocalPrefs::SetFloat(COIN_NUMBER, bounded(coins)); }
    static void AddCoins(float add) { SetCoins(GetCoins() + add); }

private:
    static float bounded(float coins) { return coins > 0 ? std::min(coins, float(most)) : 0; }
};

}  // namespace sorting::arrow_rush
