#pragma once
// Something free that may be had again after a while. When, is in the stored settings.
#include <cstdint>
#include <string>

struct TimedReward {
    std::string key;
    int64_t interval = 0;  // milliseconds

    int64_t timeLeft() const;  // until then, in milliseconds; 0 or less: now
    void restart() const;      // it was taken
};
