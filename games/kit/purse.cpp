#include "games/kit/purse.h"

#include <algorithm>
#include <climits>

#include "core/state/local_prefs.h"

Purse::Purse(const std::string& key, int atFirst)
    : Purse([=] { return LocalPrefs::GetInt(key, atFirst); },
            [=](int now) { LocalPrefs::SetInt(key, now); }) {}

Purse Purse::withDecimals(const std::string& key) {
    const auto whole = [=] { return std::floor(std::clamp(LocalPrefs::GetFloat(key), 0.0f, 1e9f)); };
    return Purse([=] { return int(whole()); },
                 [=](int now) {
                     const float part = std::max(LocalPrefs::GetFloat(key), 0.0f) - whole();
                     LocalPrefs::SetFloat(key, float(now) + part);
                 });
}

int Purse::amount() const { return std::max(read(), 0); }

void Purse::add(int count) const { write(int(std::clamp<int64_t>(int64_t(amount()) + count, 0, INT_MAX))); }

bool Purse::spend(int price) const {
    if (price < 0 || !covers(price)) return false;
    add(-price);
    return true;
}
