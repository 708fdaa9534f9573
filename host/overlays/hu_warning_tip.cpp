#include "host/overlays/hu_warning_tip.h"

#include "core/state/game_static.h"
#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "core/web/https_config.h"
#include "core/web/pooled_http_web.h"
#include "engine/base/hash.h"
#include "engine/base/text.h"
#include "host/reports/version_os.h"

namespace {
constexpr float toastTime = 1.8f, screenLogTime = 15;
constexpr int longestLine = 120, mostLines = 50;

std::string query(std::initializer_list<std::pair<const char*, std::string>> fields) {
    std::string text;
    for (const auto& [name, value] : fields)
        text += (text.empty() ? "" : "&") + std::string(name) + "=" + urlEncoded(value);
    return text;
}
}  // namespace

void HUWarningTip::created() {
    ComponentSingleton::created();
    Services::toasts = *this;
}

void HUWarningTip::InitWarmTip() {
    std::string folder = PathStatic::LocalPath::Global;
    spinner = OtherTool::Instantiate(folder + "WaitDataLoad", object());
    toast = OtherTool::Instantiate(folder + "WarningTip", object());
    if (toast) toastText = toast->find("TextWarningTip")->get<Text>();
    listening = logListen(
        [self = Ref<HUWarningTip>(*this)](LogLevel type, const std::string& text, const std::string& stack) {
            if (self) self->LogMessageReceived(type, text, stack);
        });
    if (IsLogText) screenLog = OtherTool::Instantiate(folder + "LogToScreen", object())->get<Text>();
}

// The first toast decides when all of them go.
void HUWarningTip::WarningTip(const std::string& text) {
    if (!toast) return;
    toastText->text = text;
    if (toast->on()) return;
    toast->setOn(true);
    after(toastTime, [this] {
        toast->setOn(false);
        toastText->text = "";
    });
}

void HUWarningTip::SetWaitLoadActive(bool on) {
    if (spinner) spinner->setOn(on);
}

void HUWarningTip::LogMessageReceived(LogLevel type, const std::string& logString,
                                      const std::string& stackTrace) {
    if (!GameStatic::IsMyUserStatement || type < LogLevel::error) return;
    if (IsLogText)
        ClientLog(formatText("{0}日志:\n{1}跟踪:\n{2}", type == LogLevel::error ? "Error" : "Exception",
                             logString, stackTrace));
    auto& known = ClientLogManager::GetInstance();
    if (known.IsHaveLogData(logString)) return;
    known.AddLogData(logString);
    PooledHttpWeb::GetDate({.Name = "客户端日志",
                            .Url = HttpsConfig::FormClientLog +
                                   query({{"Phone", GameStatic::IsLogin ? GameStatic::User_phone : ""},
                                          {"SceneName", sceneName()},
                                          {"Message", logString},
                                          {"StackTrace", stackTrace},
                                          {"VersionOS", VersionOSManager::GetInstance().VersionStart()}}),
                            .IsPopup = false});
}

void HUWarningTip::ClientLog(const std::string& logString) {
    if (!screenLog) return;
    std::vector<std::string> lines;
    for (const std::string& line : split(logString, "\n"))
        for (int from = 0, length = textLength(line); from == 0 || from < length; from += longestLine)
            lines.push_back(subText(line, from, longestLine));
    std::string shown;
    for (size_t i = lines.size() - std::min<size_t>(lines.size(), mostLines); i < lines.size(); i++)
        shown += (shown.empty() ? "" : "\n") + lines[i];
    screenLog->text = shown;
    after(screenLogTime, [this] { screenLog->text = ""; });
}
