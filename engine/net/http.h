#pragma once
// Requests to servers. They run beside the frame; answers are handed out on the main loop, by pump().
#include <chrono>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/world/routine.h"

struct HttpRequest {
    std::string url;  // also "file://" and a plain path
    std::vector<std::pair<std::string, std::string>> headers;
    std::optional<std::string> body;  // with a body the request is a POST

    std::chrono::milliseconds connectLimit{30'000};
    std::chrono::milliseconds silenceLimit{60'000};  // without a single byte; whole seconds
    std::chrono::milliseconds totalLimit{0};         // for each try; 0: none
    std::size_t largestBody = 64 << 20;              // of an answer kept in memory

    // Further tries after a lost connection or a server error. What a POST has sent is never sent twice.
    int retries = 0;
    std::chrono::milliseconds retryPause{500};
    std::string fallbackUrl;  // takes every second try, also after a 404

    // A download: the file appears when it is complete, or not at all.
    std::string file;
    std::string sha256;  // what the file must hash to; a broken download then goes on where it stopped
    std::int64_t largestFile = 1 << 30;

    std::function<void(std::int64_t received, std::int64_t total)> progress;  // total 0: unknown
};

enum class HttpState {
    done,          // the server answered, with whatever status
    noConnection,  // no network, no such server, or one that cannot prove who it is
    connectTimeout,
    timeout,
    lost,        // the connection broke off in the middle
    unreadable,  // too long, or not what its hash promised
    notStored,   // the file could not be written
    cancelled,
};

struct HttpAnswer {
    HttpState state = HttpState::done;
    int status = 0;
    std::string body;   // also of error statuses; empty for a download that worked
    std::string error;  // for the log

    bool ok() const { return state == HttpState::done && status >= 200 && status < 300; }
};

class Http {
public:
    using Id = std::uint64_t;
    using Callback = std::function<void(HttpAnswer)>;

    Http();
    ~Http();
    Http(const Http&) = delete;
    Http& operator=(const Http&) = delete;

    // The callback runs exactly once, in a later pump().
    Id send(HttpRequest request, Callback callback);
    void cancel(Id id);  // the callback still runs, and hears of it
    void pump();         // once a frame
    bool busy() const { return !waiting_.empty(); }

    // PEM; accepted beside the system's own authorities. Returns a file that holds them all.
    std::string trust(const std::string& certificate);
    bool reachable(std::string_view url) const;  // is there a network that could lead there?
    void setOffline(bool offline);               // behaves like a device without any network

private:
    struct Transfer;
    struct Worker;
    struct Waiting {
        Callback callback;
        std::function<void(std::int64_t, std::int64_t)> progress;
        std::shared_ptr<Transfer> transfer;
        std::int64_t reported = 0;
        bool cancelled = false;
    };

    Worker& worker();  // started by the first use
    void run(const std::function<void()>& call);

    std::unordered_map<Id, Waiting> waiting_;
    Id lastId_ = 0;
    bool offline_ = false;
    std::string trusted_;  // PEM
    std::unique_ptr<Worker> worker_;
};

Http& http();  // the app's one transport; the frame loop pumps it

// For coroutines: HttpAnswer answer = co_await fetch({address});
Task<HttpAnswer> fetch(HttpRequest request);

HttpRequest postJson(std::string url, std::string json);
HttpRequest postForm(std::string url, const std::vector<std::pair<std::string, std::string>>& fields);
