#include "host/reports/click_log.h"

#include "core/state/game_static.h"
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "engine/base/clock.h"

void ButtonOnClick::AddLogData() {
    // The server expects the day before the month.
    OnClickLogManager::GetInstance().AddLogData({ChinaName, object().name, dateText("yyyy/dd/MM HH:mm:ss")});
}

void OnClickLogManager::AddLogData(ClickLog click) {
    constexpr size_t kept = 10;
    waiting.push_back(std::move(click));
    if (waiting.size() <= kept || !GameStatic::IsLogin) return;
    PostGeneralClickLog({waiting, VersionOSManager::GetInstance().Config, GameStatic::User_phone,
                         VersionOSManager::productName},
                        [] { GetInstance().waiting.clear(); });
}

void OnClickLogManager::PostGeneralClickLog(const ClickPlugin& plugin, void (*action)()) {
    HttpFromConfig request{.Name = "点击日志统计",
                           .Url = HttpsConfig::ComFormalUrl + HttpsConfig::GeneralClickLog,
                           .ToJson = toJson(plugin),
                           .IsPopup = false,
                           .EventCallback = action};
    request.Success = [](HttpFromConfig& answer) { answer.EventCallback(); };
    PooledHttpWeb::PostJson(std::move(request));
}
