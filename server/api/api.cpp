/*
 * Takes a request from its path to its answer. Path, Addition, Claim and Page objects enter their
 * handlers in one shared table when they are constructed; answer() and page() look them up there.
 * Both run the work through attempt(), which turns exceptions into a code and a message, and
 * change(), which wraps it in one transaction. The server's clock is the real one plus an offset
 * kept in the store.
 */
#include "server/api/api.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <stdexcept>

#include "engine/base/files.h"
#include "server/api/feature.h"

namespace server {
namespace {

constexpr int startHour = 9;  // of a chosen first day: far from both midnights
constexpr std::size_t longestPagePath = 200;

struct Refusal : std::runtime_error {
    Refusal(const std::string& message, int code) : runtime_error(message), code(code) {}
    int code;
};

struct Table {
    std::map<std::string, std::pair<Path::Handler, Path::Access>> paths;
    std::multimap<std::string, Addition::Handler> additions;
    std::map<std::string, Path::Handler> claims;
    std::map<std::string, std::pair<Page::Handler, const char*>> pages;
};

// Made on first use, because handlers in other files may be entered before this file's own globals
// are constructed.
Table& table() {
    static Table one;
    return one;
}

template <class Entries>
void enter(Entries& entries, const char* name, typename Entries::mapped_type entry) {
    // A second handler for a name stops the program, where emplace alone would silently keep the
    // first.
    if (entries.emplace(name, entry).second) return;
    std::fprintf(stderr, "server: two handlers for %s\n", name);
    std::abort();
}

Json claim(Call& call) {
    std::string task = call.text("taskId");
    // The part before the colon picks the handler: "pet:3" goes to "pet". Without a colon, find()
    // gives npos and the whole text is the name.
    auto found = table().claims.find(task.substr(0, task.find(':')));
    if (found == table().claims.end()) refuse("没有这个任务");
    return found->second(call);
}
const Path claiming("/appUser/taskReceive", claim);

}  // namespace

void refuse(const std::string& message, int code) { throw Refusal(message, code); }

Path::Path(const char* path, Handler handler, Access access) {
    enter(table().paths, path, {handler, access});
}
Addition::Addition(const char* path, Handler handler) { table().additions.emplace(path, handler); }
Claim::Claim(const char* name, Path::Handler handler) { enter(table().claims, name, handler); }
Page::Page(const char* path, Handler handler, const char* type) {
    enter(table().pages, path, {handler, type});
}

Time Site::now() { return std::time(nullptr) + store.number("SELECT ahead FROM clock"); }

Api::Api(ServerOptions options, std::string address, std::string key)
    : site_{options, std::move(address), std::move(key), Store(options.dataFolder), {}} {
    Time ahead = 0;
    if (!options.startDay.empty()) {
        Date date;
        if (std::sscanf(options.startDay.c_str(), "%4d-%2d-%2d", &date.year, &date.month, &date.day) != 3)
            throw std::runtime_error("no date: " + options.startDay);
        // Chosen so that now() gives 9 o'clock on the first day; from there the clock runs at its
        // usual pace.
        ahead = startOf(dayOf(date)) + startHour * 3600 - std::time(nullptr);
    }
    // Only a store without a clock takes the offset. After a restart the stored one stays,
    // whatever startDay says.
    site_.store.run("INSERT INTO clock SELECT ? WHERE NOT EXISTS (SELECT * FROM clock)", {ahead});
}

void Api::moveClock(Time seconds) { site_.store.run("UPDATE clock SET ahead = ahead + ?", {seconds}); }

// If the work or save() throws, commit() isn't reached.
void Api::change(const std::function<void(Call&)>& work, const Json& body, const std::string& token) {
    Store::Transaction transaction(site_.store);
    Call call(site_, body, token);
    work(call);
    call.save();
    transaction.commit();
}

Api::Outcome Api::attempt(const std::string& path, const Json& body, const std::string& token,
                          const std::function<void(Call&)>& work) {
    try {
        if (!body.is_object()) refuse("请求格式不正确", malformed);
        change(work, body, token);
        return {done, "成功"};
    } catch (const Refusal& refusal) {
        return {refusal.code, refusal.what()};
    } catch (const std::exception& error) {
        std::fprintf(stderr, "server: %s: %s\n", path.c_str(), error.what());
        return {refused, "服务器出错了，请稍后再试"};
    }
}

Json Api::answer(const std::string& path, const Json& body, const std::string& token) {
    Json result, answer = Json::object();
    auto [code, message] = attempt(path, body, token, [&](Call& call) {
        auto found = table().paths.find(path);
        // For an unknown path the account is asked for first, so a refusal from there comes before
        // the one about the path.
        if (found == table().paths.end() || found->second.second == Path::members) call.account();
        if (found == table().paths.end()) refuse("没有这个接口：" + path);
        result = found->second.first(call);
        for (auto [one, end] = table().additions.equal_range(path); one != end; ++one)
            one->second(call, result);
        answer = std::move(call.beside);
    });
    // The work may have filled both before a later step failed, such as saving or committing.
    if (code != done) result = nullptr, answer = Json::object();
    // Comes after call.beside was taken over, so these four keys win over equal names in it.
    answer.update(
        {{"success", code == done}, {"message", message}, {"code", code}, {"timestamp", std::time(nullptr)}});
    answer["result"] = std::move(result);
    return answer;
}

bool Api::isPage(const std::string& path) const {
    if (table().pages.contains(path)) return true;
    // Without a dot a path can't climb with "..", and without a NUL the name can't end before
    // ".html".
    return path.size() < longestPagePath && path.find_first_of({'.', '\0'}) == std::string::npos &&
           fileExists(site_.options.filesFolder + path + ".html");
}

Api::PageAnswer Api::page(const std::string& path, const Json& query) {
    constexpr const char* html = "text/html; charset=utf-8";
    auto found = table().pages.find(path);
    PageAnswer page{.type = found == table().pages.end() ? html : found->second.second};
    auto [code, message] = attempt(path, query, "", [&](Call& call) {
        page.content = found == table().pages.end() ? call.page(path) : found->second.first(call);
    });
    if (code == done) return page;
    // The page may be of another type, but the message is HTML, and its status is the same for
    // every failure.
    return {malformed, html, "<!doctype html><meta charset=\"utf-8\"><h1>" + escapeHtml(message) + "</h1>"};
}

}  // namespace server
