#pragma once
// Like askServer, through the other client: only `code` 200 is success, and a slow answer is waited for.
// `keep` reads the answer, then `callback` runs.
#include "core/web/https_config.h"
#include "core/web/web_task_client.h"

namespace home {

struct TaskPost {
    const char* name;
    const char* path;
    std::string body;
    std::function<void(const std::string& answer)> keep;
    Callback<> callback, failed = {};
    bool isPopup = true;
};

inline void post(Component& owner, TaskPost request) {
    auto take = [keep = std::move(request.keep)](HttpFromConfig& answer) {
        keep(answer.TextContent);
        answer.EventCallback();
    };
    WebTaskClient::PostJson({.Name = request.name,
                             .Url = HttpsConfig::FormalUrl + request.path,
                             .ToJson = std::move(request.body),
                             .IsPopup = request.isPopup,
                             .Success = {owner, take},
                             .Fail = {owner, [failed = request.failed](HttpFromConfig&) { failed(); }},
                             .EventCallback = request.callback});
}

}  // namespace home
