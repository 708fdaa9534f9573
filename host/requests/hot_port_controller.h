#pragma once
#include "core/session/module_config.h"
#include "core/state/game_static.h"
#include "core/state/host_services.h"
#include "core/state/singletons.h"
#include "core/web/http_from_config.h"

// What the host asks the app server around a course. The answers go to the ModuleManager, then the callback
// runs.
class HotPortController : public ComponentSingleton<HotPortController>, public DeviceReport {
public:
    void PostSystemMaintenance(Callback<> eventCallback);  // for everybody's app server only
    void PostPreparationBeforeTrain(const ModuleConfig::PreparationBeforeTrainPlugin& plugin,
                                    Callback<> eventCallback);
    // Before a list of courses and the check of the current one: they would lead back to one whose end the
    // server hasn't heard of.
    static Task<> catchUp(Callback<> then);
    Routine PostBeginTrain(ModuleConfig::BeginTrainPlugin plugin, Callback<> eventCallback);
    void PostKeepTime(const ModuleConfig::KeepTimePlugin& plugin, Callback<> eventCallback);
    void courseLeft();  // before its end: no record will follow that makes up for a lost one
    void PostEndTrain(const ModuleConfig::EndTrainPlugin& plugin,
                      Callback<> eventCallback);  // runs in any case
    void PostAddDevicesInfo() override;

    // Fetches the pictures and sounds that many games use, ahead of the first game.
    void GetAssetBundleConfig(AssetBundleText set);

    void created() override;
    FIELDS()

private:
    std::optional<HttpFromConfig> unheard;  // the latest record, until the server has it
};
