#include "engine/base/clock.h"

#include <charconv>
#include <cmath>
#include <ctime>
#include <optional>

#include "engine/base/format.h"

namespace {

struct VirtualClock {
    int64_t start = 0;
    double seconds = 0;
};
std::optional<VirtualClock> virtualClock;

double readClock(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return time.tv_sec + time.tv_nsec * 1e-9;
}

int64_t localOffset(int64_t utc) {
    if (virtualClock) return 8 * 3600 * 1000;
    time_t seconds = utc / 1000;
    tm local;
    localtime_r(&seconds, &local);
    return local.tm_gmtoff * 1000;
}

constexpr int64_t ticksPerMillisecond = 10000;
constexpr int64_t ticksUntil1970 = 621355968000000000;
constexpr uint64_t kindBits = 3ull << 62, localKind = 2ull << 62;

}  // namespace

int64_t utcNow() {
    if (virtualClock) return virtualClock->start + std::llround(virtualClock->seconds * 1000);
    return std::llround(readClock(CLOCK_REALTIME) * 1000);
}

double steadySeconds() { return virtualClock ? virtualClock->seconds : readClock(CLOCK_BOOTTIME); }

void useVirtualClock(int64_t utc) { virtualClock = {utc, 0}; }

void moveVirtualClock(double seconds) {
    if (virtualClock) virtualClock->seconds += seconds;
}

bool clockIsVirtual() { return virtualClock.has_value(); }

Calendar utcCalendar(int64_t utc) {
    int64_t milliseconds = ((utc % 1000) + 1000) % 1000;
    time_t seconds = (utc - milliseconds) / 1000;
    tm time;
    gmtime_r(&seconds, &time);
    return {
        time.tm_year + 1900,           time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min, time.tm_sec,
        static_cast<int>(milliseconds)};
}

Calendar localCalendar(int64_t utc) { return utcCalendar(utc + localOffset(utc)); }

std::string dateText(std::string_view pattern, const Calendar& calendar) {
    std::string text;
    while (!pattern.empty()) {
        char letter = pattern[0];
        size_t count = std::min(pattern.find_first_not_of(letter), pattern.size());
        int value = letter == 'y'   ? calendar.year
                    : letter == 'M' ? calendar.month
                    : letter == 'd' ? calendar.day
                    : letter == 'H' ? calendar.hour
                    : letter == 'm' ? calendar.minute
                    : letter == 's' ? calendar.second
                                    : -1;
        if (value < 0) text += pattern.substr(0, count);
        else if (letter == 'y' && count == 2) text += formatText("{0:00}", value % 100);
        else text += formatText(count > 1 ? "{0:00}" : "{0}", value);
        pattern.remove_prefix(count);
    }
    return text;
}

std::string storedTime(int64_t utc) {
    auto ticks = static_cast<uint64_t>(utc * ticksPerMillisecond + ticksUntil1970);
    return std::to_string(static_cast<int64_t>(ticks | localKind));
}

int64_t readStoredTime(std::string_view text) {
    int64_t stored = 0;
    const char* end = text.data() + text.size();
    auto result = std::from_chars(text.data(), end, stored);
    if (text.empty() || result.ec != std::errc() || result.ptr != end) return utcNow();
    auto bits = static_cast<uint64_t>(stored);
    int64_t time = (static_cast<int64_t>(bits & ~kindBits) - ticksUntil1970) / ticksPerMillisecond;
    // Only the local kind is held as UTC; the others are a time on the wall.
    return (bits & kindBits) == localKind ? time : time - localOffset(time);
}
