#include "games/kit/timed_reward.h"

#include "core/state/local_prefs.h"

// One that lies further off than any was promised by a clock that ran ahead.
int64_t TimedReward::timeLeft() const {
    const std::string stored = LocalPrefs::GetString(key);
    const int64_t left = stored.empty() ? 0 : form.read(stored) - utcNow();
    return left > interval ? 0 : left;
}

void TimedReward::restart() const { LocalPrefs::SetString(key, form.write(utcNow() + interval)); }
