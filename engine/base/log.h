#pragma once
// The app's log: logWarning("备用地址二次请求！ {}", address). Without values the text is written as it
// stands.
#include <functional>
#include <memory>

#include "engine/base/format.h"

enum class LogLevel : unsigned char {
    info,
    warning,
    error,
    exception
};  // exception: a hook or handler threw

void logText(LogLevel level, std::string_view text);

template <class... Values>
void logText(LogLevel level, std::string_view pattern, const Values&... values) {
    logText(level, std::string_view(formatText(pattern, {TextValue(values)...})));
}
template <class... Values>
void logInfo(std::string_view pattern, const Values&... values) {
    logText(LogLevel::info, pattern, values...);
}
template <class... Values>
void logWarning(std::string_view pattern, const Values&... values) {
    logText(LogLevel::warning, pattern, values...);
}
template <class... Values>
void logError(std::string_view pattern, const Values&... values) {
    logText(LogLevel::error, pattern, values...);
}

// What the player reads as a toast. Listeners hear an error, but it doesn't count as one.
void logToast(std::string_view text);

// Hears every message until its handle is gone. `stack` is filled for errors. A listener may log, listen and
// leave; it does not hear what it logs itself. Listeners run on the main thread only: they get the messages
// of workers with the next message there, or with deliverLog().
using LogListener = std::function<void(LogLevel level, const std::string& text, const std::string& stack)>;
using LogHandle = std::shared_ptr<void>;
[[nodiscard]] LogHandle logListen(LogListener listener);
void deliverLog();  // called once a frame

struct LogCounts {
    int warnings = 0;
    int errors = 0;  // exceptions included
};
LogCounts logCounts();  // since the start of the app

void setLogPrinted(LogLevel lowest);  // prints only from this level up; listeners still hear everything
