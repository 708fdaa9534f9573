#pragma once
#include "core/state/host_services.h"
#include "core/state/singletons.h"
#include "engine/ui/text.h"

// Toasts and the sign that a request is under way. Also listens to the log: errors go to the log endpoint,
// each text once, and for testers onto the screen.
class HUWarningTip : public ComponentSingleton<HUWarningTip>, public Toasts {
public:
    bool IsLogText = false;  // for testers

    void InitWarmTip();  // once, by the host

    void WarningTip(const std::string& text) override;  // OtherTool::WarningTip() also logs it
    void SetWaitLoadActive(bool on) override;
    void LogMessageReceived(LogLevel type, const std::string& logString, const std::string& stackTrace);
    void ClientLog(const std::string& logString);

    void created() override;
    FIELDS(IsLogText)

private:
    Ref<Object> toast, spinner;
    Ref<Text> toastText, screenLog;
    LogHandle listening;
};

// The errors that were sent. The start and the end of a course clear them.
class ClientLogManager : public Singleton<ClientLogManager> {
public:
    void AddLogData(const std::string& text) { sent.push_back(text); }
    bool IsHaveLogData(const std::string& text) const {
        return std::find(sent.begin(), sent.end(), text) != sent.end();
    }
    void ClearLogData() { sent.clear(); }

private:
    std::vector<std::string> sent;
};
