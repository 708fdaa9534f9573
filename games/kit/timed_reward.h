#pragma once
// Something free that may be had again after a while. When, is in the stored settings.
#include "engine/base/clock.h"

struct TimedReward {
    // How the moment is written down.
    struct Form {
        std::string (*write)(int64_t utc) = storedTime;
        int64_t (*read)(std::string_view text) = readStoredTime;
    };

    std::string key;
    int64_t interval = 0;  // milliseconds
    Form form = {};

    int64_t timeLeft() const;  // until then, in milliseconds; 0 or less: now
    void restart() const;      // it was taken
};
