#include "engine/base/clock.h"

#include <gtest/gtest.h>

TEST(Clock, WritesDates) {
    useVirtualClock(1709618829000);  // 2024-03-05 06:07:09 UTC
    EXPECT_EQ(dateText("yyyy/dd/MM HH:mm:ss"), "2024/05/03 14:07:09");
    EXPECT_EQ(dateText("yyyy年M月d日", utcCalendar(1709618829000)), "2024年3月5日");
    EXPECT_EQ(dateText("ddMMyyHHmmss"), "050324140709");
    moveVirtualClock(0.25);
    EXPECT_EQ(utcNow(), 1709618829250);
    EXPECT_EQ(steadySeconds(), 0.25);
    EXPECT_EQ(localCalendar(-1).year, 1970);
    EXPECT_EQ(utcCalendar(-1).millisecond, 999);
}

TEST(Clock, KeepsStoredMoments) {
    useVirtualClock(1709618829000);
    EXPECT_EQ(storedTime(0), "-8602016068854775808");
    EXPECT_EQ(readStoredTime(storedTime(1709618829123)), 1709618829123);
    EXPECT_EQ(readStoredTime("621355968000000000"), -8 * 3600 * 1000);  // a time on the wall
    for (const char* text : {"", "tomorrow", "12x", "99999999999999999999"})
        EXPECT_EQ(readStoredTime(text), utcNow());
}
