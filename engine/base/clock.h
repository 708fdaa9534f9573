#pragma once
// The time of day. Moments are milliseconds since 1970, UTC. Tests and tools set a clock of their own, which
// stands still until it is moved.
#include <cstdint>
#include <string>
#include <string_view>

int64_t utcNow();
double steadySeconds();  // never jumps, and runs on while the device sleeps

void useVirtualClock(int64_t utc);  // its local time is UTC+8
void moveVirtualClock(double seconds);
bool clockIsVirtual();

struct Calendar {
    int year = 1970, month = 1, day = 1;
    int hour = 0, minute = 0, second = 0, millisecond = 0;
};
Calendar localCalendar(int64_t utc = utcNow());
Calendar utcCalendar(int64_t utc = utcNow());

// "yyyy-MM-dd HH:mm:ss", "yyyy年M月d日": MM has two digits, M as many as it needs.
std::string dateText(std::string_view pattern, const Calendar& calendar = localCalendar());

// A moment as the stored settings keep it, to 100 ns since the year 1. What can't be read is now.
std::string storedTime(int64_t utc);
int64_t readStoredTime(std::string_view text);
