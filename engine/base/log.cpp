#include "engine/base/log.h"

#include <execinfo.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <mutex>
#include <thread>
#include <vector>

namespace {

constexpr size_t longestLine = 200, longestError = 2000;  // bytes on the terminal

struct Message {
    LogLevel level;
    std::string text, stack;
};

struct Listener {
    LogListener hear;
    bool hearing = false;
};

const std::thread::id mainThread = std::this_thread::get_id();
std::atomic<int> warnings, errors;
std::atomic<LogLevel> lowestPrinted = LogLevel::info;
std::atomic<bool> workersLogged;

// Never destroyed: objects may still log while the app ends.
struct Shared {
    std::mutex mutex;
    std::vector<Message> fromWorkers;
    std::vector<std::weak_ptr<Listener>> listeners;  // main thread only
};
Shared& shared() {
    static auto* result = new Shared;
    return *result;
}

std::string callStack() {
    constexpr int ownFrames = 2;
    void* frames[32];
    int count = backtrace(frames, std::size(frames));
    char** lines = backtrace_symbols(frames, count);
    std::string result;
    for (int i = ownFrames; lines && i < count; i++) result.append(lines[i]).append("\n");
    free(lines);
    return result;
}

void deliver(const Message& message) {
    auto& listeners = shared().listeners;
    std::erase_if(listeners, [](const auto& listener) { return listener.expired(); });
    auto snapshot = listeners;
    for (auto& entry : snapshot) {
        auto listener = entry.lock();
        if (!listener || listener->hearing) continue;
        listener->hearing = true;
        try {
            listener->hear(message.level, message.text, message.stack);
        } catch (const std::exception& error) {
            std::fprintf(stderr, "[error] a log listener failed: %s\n", error.what());
        }
        listener->hearing = false;
    }
}

// Answers and whole files go through the log; the terminal gets their beginning.
std::string shortened(std::string_view text, bool isError) {
    size_t end = std::min(text.size(), isError ? longestError : longestLine);
    while (end > 0 && end < text.size() && (text[end] & 0xC0) == 0x80) end--;  // not within a sign
    std::string shown(text.substr(0, end));
    if (!isError) std::replace(shown.begin(), shown.end(), '\n', ' ');
    return end < text.size() ? shown + "…" : shown;
}

void write(LogLevel level, std::string_view text, const char* prefix) {
    if (level >= lowestPrinted)
        std::fprintf(stderr, "%s%s\n", prefix, shortened(text, level >= LogLevel::error).c_str());

    bool onMain = std::this_thread::get_id() == mainThread;
    if (onMain) deliverLog();
    if (onMain && shared().listeners.empty()) return;
    Message message{level, std::string(text), level >= LogLevel::error ? callStack() : ""};
    if (onMain) return deliver(message);
    std::lock_guard lock(shared().mutex);
    shared().fromWorkers.push_back(std::move(message));
    workersLogged = true;
}

}  // namespace

void logText(LogLevel level, std::string_view text) {
    if (level == LogLevel::warning) warnings++;
    if (level >= LogLevel::error) errors++;
    static constexpr const char* prefixes[] = {"", "[warning] ", "[error] ", "[exception] "};
    write(level, text, prefixes[static_cast<int>(level)]);
}

void logToast(std::string_view text) { write(LogLevel::error, text, "[toast] "); }

void deliverLog() {
    if (!workersLogged) return;
    std::vector<Message> messages;
    {
        std::lock_guard lock(shared().mutex);
        messages.swap(shared().fromWorkers);
        workersLogged = false;
    }
    for (auto& message : messages) deliver(message);
}

LogHandle logListen(LogListener listener) {
    auto entry = std::make_shared<Listener>(Listener{std::move(listener)});
    shared().listeners.push_back(entry);
    return entry;
}

LogCounts logCounts() { return {warnings, errors}; }

void setLogPrinted(LogLevel lowest) { lowestPrinted = lowest; }
