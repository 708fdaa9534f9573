#pragma once
// The time of courses outside the training plan, as the app's logs tell it.
#include <algorithm>

#include "server/api/call.h"

namespace server {

// Moves `spent` on to what the log says. Whether that used the course up just now.
inline bool spendCourseTime(const Call& log, int whole, int& spent) {
    const int left = int(std::clamp<double>(log.number("remainingTime"), 0, whole));
    const bool usedUp = left == 0 && spent < whole;
    spent = std::max(spent, whole - left);  // a late log gives no time back
    return usedUp;
}

}  // namespace server
