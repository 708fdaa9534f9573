#pragma once
#include "core/state/singletons.h"
#include "core/web/http_from_config.h"

// Whether the server is under maintenance, as it last said.
class HotUpdateManager : public Singleton<HotUpdateManager> {
public:
    bool IsSystemMaintenance = false;
    void InitSystemMaintenance(const std::string& json) {
        IsSystemMaintenance = fromJson<Answer<bool>>(json).result;
    }
};

namespace HotUpdateConfig {
struct SystemMaintenancePlugin {
    int platform = 1;
    RECORD(platform)
};
}  // namespace HotUpdateConfig
