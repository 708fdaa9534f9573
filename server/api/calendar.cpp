/*
 * Converts between seconds, local day numbers and dates; day numbers are handled as UTC, so that
 * no time zone shifts them.
 */
#include "server/api/calendar.h"

#include <ctime>

namespace server {
namespace {

std::tm local(Time time) {
    std::time_t seconds = time;
    std::tm parts{};
    localtime_r(&seconds, &parts);
    return parts;
}

std::tm midnight(Day day) {
    std::time_t seconds = Time(day) * secondsADay;
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    return parts;
}

}  // namespace

// At UTC+8, 17:00 UTC is already 01:00 of the next day, so the offset is added before dividing.
Day dayOf(Time time) { return Day((time + local(time).tm_gmtoff) / secondsADay); }

Day dayOf(Date date) {
    std::tm parts{.tm_mday = date.day, .tm_mon = date.month - 1, .tm_year = date.year - 1900};
    return Day(timegm(&parts) / secondsADay);
}

Date dateOf(Day day) {
    std::tm parts = midnight(day);
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday};
}

// Saturday is 6, and (6 + 6) % 7 goes back 5 days; Sunday is 0 and goes back 6.
Day mondayOf(Day day) { return day - (midnight(day).tm_wday + 6) % 7; }

Time startOf(Day day) {
    std::tm parts = midnight(day);
    // Lets mktime find out whether summer time applies on that day.
    parts.tm_isdst = -1;
    return std::mktime(&parts);
}

int hourOf(Time time) { return local(time).tm_hour; }

std::string timeText(Time time, const char* format) {
    std::tm parts = local(time);
    char text[100];
    return {text, std::strftime(text, sizeof text, format, &parts)};
}

}  // namespace server
