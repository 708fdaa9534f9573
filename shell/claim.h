#pragma once
// The one request that takes a reward or pays with stars. The server knows by the two keys which it is.
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "engine/ui/parts/takes_input.h"

struct PetTaskReceivePlugin {
    std::string taskId, ruleId;
    RECORD(taskId, ruleId)
};

// One of the two calls follows while the owner is there: `failed` also without a network or a login.
inline Task<> postTaskReceive(Component& owner, const char* name, std::string taskId, std::string ruleId,
                              std::function<void()> then, std::function<void()> failed = {}) {
    Ref<Component> asker = owner;
    HttpFromConfig request{.Name = name,
                           .Url = HttpsConfig::FormalUrl + HttpsConfig::PetTaskReceive,
                           .ToJson = toJson(PetTaskReceivePlugin{taskId, ruleId})};
    HttpFromConfig answer = co_await PooledHttpWeb::PostJson(std::move(request));
    const auto& next = answer.TextContent.empty() ? failed : then;
    if (!answer.TextContent.empty()) ignoreSecondTap();  // there is something else to take or to buy now
    if (asker && next) next();
}
