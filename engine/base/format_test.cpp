#include "engine/base/format.h"

#include <gtest/gtest.h>

TEST(Format, WritesNumbersAsPlayersReadThem) {
    struct {
        TextValue value;
        const char *pattern, *text;
    } cases[] = {
        {1990 / 100.0f, "{0}", "19.9"},
        {20.0f, "{0}", "20"},
        {-0.0f, "{0}", "0"},
        {100000.0f, "{0}", "100000"},
        {0.00001f, "{0}", "0.00001"},
        {-12, "{0}", "-12"},
        {0.1, "{0}", "0.1"},
        {~0ull, "{0}", "18446744073709551615"},
        {0.5f, "{0:0}", "1"},
        {0.4f, "{0:0}", "0"},
        {-0.4f, "{0:0}", "0"},
        {5, "{0:00}", "05"},
        {125, "{0:00}", "125"},
        {9.96f, "{0:F1}", "10.0"},
        {2.675f, "{0:f2}", "2.68"},
        {0.0f, "{0:F2}", "0.00"},
        {99.5f, "{0:F0}", "100"},
        {7, "{0:D2}", "07"},
        {-7, "{0:D2}", "-07"},
        {1.5f, "{0:0.00}", "1.50"},
        {0.046f, "{0:0.0}", "0.0"},
        {0.05f, "{0:0.0}", "0.1"},
        {1250, "{0:0,.#K}", "1.3K"},
        {999999, "{0:0,.#K}", "1000K"},
        {-1000, "{0:0,.#K}", "-1K"},
        {1234567, "{0:0,,.##M}", "1.23M"},
        {2147483647, "{0:0,,,.###B}", "2.147B"},
    };
    for (auto& [value, pattern, text] : cases) EXPECT_EQ(formatText(pattern, {value}), text) << pattern;
}

TEST(Format, FillsPlaceholders) {
    EXPECT_EQ(formatText("{1}/{0}/{1}", "a", std::string("b")), "b/a/b");
    EXPECT_EQ(formatText("{} 和 {}: {}", 1, 'x', true), "1 和 x: True");
    EXPECT_EQ(formatText("{{0}} {0} {1} {name} {", 3), "{0} 3 {1} {name} {");
}
