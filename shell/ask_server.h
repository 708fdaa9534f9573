#pragma once
// What screens ask the app server for. Waiting, failures and refusals are shown by the client; `then` runs
// only after a good answer, and only while the asking component is there. What is returned has an empty
// TextContent when no good one came.
//
//     askServer(*this, "首页乐园", HttpsConfig::HomePage, [this](const std::string& answer) { show(answer);
//     });
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"

using AnswerCall = std::function<void(const std::string& answer)>;

inline Task<HttpFromConfig> askServer(Component& owner, const char* name, const char* path, AnswerCall then,
                                      std::string body = {}) {
    return PooledHttpWeb::PostJson(
        {.Name = name,
         .Url = HttpsConfig::FormalUrl + path,
         .ToJson = std::move(body),
         .Success = {owner, [then = std::move(then)](HttpFromConfig& answer) { then(answer.TextContent); }}});
}

template <class Plugin>
    requires requires { typename Plugin::HasRecord; }
Task<HttpFromConfig> askServer(Component& owner, const char* name, const char* path, const Plugin& plugin,
                               AnswerCall then) {
    return askServer(owner, name, path, std::move(then), toJson(plugin));
}
