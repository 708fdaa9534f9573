#include "core/web/web_parts.h"

#include <cstring>

#include "core/state/game_static.h"
#include "core/state/host_services.h"
#include "engine/base/text.h"

HttpRequest appPost(const HttpFromConfig& request) {
    HttpRequest post = postJson(request.Url, request.ToJson);
    if (GameStatic::IsLogin) post.headers.emplace_back("X-Authorization-Token", GameStatic::User_token);
    return post;
}

std::string withoutSecrets(std::string_view text) {
    constexpr size_t phoneLength = 11;
    auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
    std::string safe;
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        while (end < text.size() && isDigit(text[end])) end++;
        if (end > at) {
            bool isPhone = end - at == phoneLength && text[at] == '1';
            safe += isPhone ? "***" : text.substr(at, end - at);
            at = end;
            continue;
        }
        safe += text[at++];
        // "token":"…", under any name that ends so, and what a payment is signed with
        if (!safe.ends_with("oken\"") && !safe.ends_with("\"sign\"") && !safe.ends_with("\"payResult\""))
            continue;
        size_t value = text.find_first_not_of(" :", at);
        if (value == text.npos || text[value] != '"') continue;
        safe += ":\"***\"";
        at = std::min(text.find('"', value + 1), text.size() - 1) + 1;
    }
    return GameStatic::User_token.empty() ? safe : replaced(safe, GameStatic::User_token, "***");
}

BackendDataCode readEnvelope(const std::string& answer) { return fromJson<BackendDataCode>(answer); }

bool isWebPage(const std::string& text) {
    return strcasestr(text.c_str(), "<!doctype html") || strcasestr(text.c_str(), "<html");
}

Task<HttpAnswer> download(HttpRequest request) {
    static std::map<std::string, Task<HttpAnswer>> running;
    std::erase_if(running, [](auto& one) { return !one.second.running(); });
    auto [place, isFirst] = running.try_emplace(request.file);
    if (isFirst) place->second = fetch(std::move(request));
    Task<HttpAnswer> task = place->second;
    co_await until([task] { return !task.running(); });
    co_return task.result();
}

UserWaits::UserWaits(bool waits) : counts(waits) {
    if (counts && ++count == 1 && Services::toasts) Services::toasts->SetWaitLoadActive(true);
}

UserWaits::~UserWaits() {
    if (counts && --count == 0 && Services::toasts) Services::toasts->SetWaitLoadActive(false);
}
