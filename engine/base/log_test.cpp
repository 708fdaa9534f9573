/*
 * Checks the order in which listeners hear messages, including those logged from inside a
 * listener, and that a worker's message waits for the main thread.
 */
#include "engine/base/log.h"

#include <gmock/gmock.h>

#include <thread>
#include <vector>

TEST(Log, ListenersHearEveryMessageAndMayLog) {
    std::vector<std::string> heard;
    bool hasStack = false;
    auto first = logListen([&](LogLevel level, const std::string& text, const std::string& stack) {
        if (level == LogLevel::error) hasStack = !stack.empty();
        heard.push_back(text);
        // The first listener doesn't hear this itself, but the second hears it before the message
        // that caused it.
        logInfo("again {}", text);
    });
    auto second = logListen(
        [&](LogLevel, const std::string& text, const std::string&) { heard.push_back("2: " + text); });
    int errors = logCounts().errors;
    logError("{0}日志", "Error");
    EXPECT_TRUE(hasStack);
    second.reset();
    logToast("请先登录");
    EXPECT_EQ(logCounts().errors, errors + 1);
    logInfo(R"({"code":{}})");
    std::thread([] { logWarning("from a worker"); }).join();
    // The worker's text is not among these five yet.
    EXPECT_EQ(heard.size(), 5u);
    deliverLog();
    EXPECT_THAT(heard, testing::ElementsAre("Error日志", "2: again Error日志", "2: Error日志", "请先登录",
                                            R"({"code":{}})", "from a worker"));
}
