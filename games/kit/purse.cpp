/*
 * Goes through two functions for the amount, so that each add() or spend() starts from what is
 * stored at that moment.
 */
#include "games/kit/purse.h"

#include <algorithm>
#include <climits>
#include <cmath>

#include "core/state/local_prefs.h"
#include "engine/base/format.h"

Purse::Purse(const std::string& key, int atFirst)
    : Purse([=] { return LocalPrefs::GetInt(key, atFirst); },
            [=](int now) { LocalPrefs::SetInt(key, now); }) {}

Purse Purse::withDecimals(const std::string& key) {
    const auto stored = [=] {
        // NaN and negatives read as 0; the cap of 1e9 keeps the conversion to int in range.
        const float number = LocalPrefs::GetFloat(key);
        return number > 0 ? std::min(number, 1e9f) : 0.0f;
    };
    // The old fraction is read before the write: 7.25 set to 5 becomes 5 + 7.25 - 7 = 5.25.
    Purse purse([=] { return int(stored()); },
                [=](int now) { LocalPrefs::SetFloat(key, float(now) + stored() - std::floor(stored())); });
    purse.exactly = [=] { return toText(stored()); };
    return purse;
}

std::string Purse::text() const { return exactly ? exactly() : toText(amount()); }

int Purse::amount() const { return std::max(read(), 0); }

void Purse::add(int count) const { write(int(std::clamp<int64_t>(int64_t(amount()) + count, 0, INT_MAX))); }

bool Purse::spend(int price) const {
    if (price < 0 || !covers(price)) return false;
    add(-price);
    return true;
}
