#pragma once
// When something was last put off or closed, kept in the settings.
#include <cstdlib>

#include "core/state/local_prefs.h"
#include "engine/base/clock.h"

namespace home::home {

inline void rememberNow(const std::string& key) { LocalPrefs::SetString(key, std::to_string(utcNow())); }

// 0 when it never happened or can't be read.
inline long long lastTime(const std::string& key) { return std::atoll(LocalPrefs::GetString(key).c_str()); }

// What lies ahead was stored by a clock that ran ahead, and is long past.
inline double daysSince(const std::string& key) {
    const long long last = lastTime(key), now = utcNow();
    return double(now - (last > now ? 0 : last)) / (24.0 * 3600 * 1000);
}

}  // namespace home::home
