#pragma once
// The server's days. They begin at midnight of this machine's time zone.
#include <cstdint>
#include <string>

namespace server {

using Time = std::int64_t;  // seconds since 1970
using Day = int;            // days since 1970, so that `today - 1` is yesterday
constexpr Day firstDay = 0, lastDay = 1'000'000;
constexpr int secondsADay = 24 * 3600;

struct Date {
    int year = 1970, month = 1, day = 1;
};

Day dayOf(Time time);
Day dayOf(Date date);  // month 13 is next year's January
Date dateOf(Day day);
Day mondayOf(Day day);
Time startOf(Day day);
int hourOf(Time time);
std::string timeText(Time time, const char* format = "%Y-%m-%d %H:%M:%S");

}  // namespace server
