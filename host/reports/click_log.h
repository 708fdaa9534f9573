#pragma once
#include "core/state/singletons.h"
#include "host/reports/version_os.h"

// Marks a button whose touches are counted, with its name for the statistics.
class ButtonOnClick : public Component {
public:
    std::string ChinaName;

    void AddLogData();
    FIELDS(ChinaName)
};

// Collects touches and sends them a dozen at a time.
class OnClickLogManager : public Singleton<OnClickLogManager> {
public:
    struct ClickLog {
        std::string chinaName, buttonName, clickTime;
        RECORD(chinaName, buttonName, clickTime)
    };
    struct ClickPlugin {
        std::vector<ClickLog> clickLog;
        VersionOSConfig version0S;
        std::string phone, source;
        RECORD(clickLog, version0S, phone, source)
    };

    void AddLogData(ClickLog click);
    void PostGeneralClickLog(const ClickPlugin& plugin, void (*action)());

private:
    std::vector<ClickLog> waiting;
};
