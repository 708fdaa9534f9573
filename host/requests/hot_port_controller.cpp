#include "host/requests/hot_port_controller.h"

#include "core/session/module_manager.h"
#include "core/state/path_static.h"
#include "core/tools/utility_tool.h"
#include "engine/base/names.h"
#include "engine/device/device.h"
#include "engine/world/content.h"
#include "host/reports/version_os.h"
#include "host/requests/training_post.h"
#include "host/start/hot_update_manager.h"

namespace {
namespace HomePageConfig {
struct AssetBundles {
    std::vector<std::string> AbNames;
    RECORD(AbNames)
};
}  // namespace HomePageConfig

// However it went, the course is over.
Task<> endTrain(HttpFromConfig request, Callback<> then) {
    co_await WebTaskClient::PostJson(std::move(request));
    then();
}

Task<> fetchBundles(std::string set) {
    using UtilityTool::PlatformUtility::GetPlatform;
    HttpFromConfig list = co_await WebTaskClient::GetText(
        {.Name = "下载文件数据\n",
         .Url = formatText(HttpsConfig::AssetBundleList, HttpsConfig::ResourceUrl, set)});
    std::vector<std::string> names;
    try {
        names = fromJson<HomePageConfig::AssetBundles>(list.TextContent).AbNames;
    } catch (const std::exception&) {  // none came; the app has a list of its own
        names = loadData<HomePageConfig::AssetBundles>(std::string(PathStatic::LocalPath::AssetBundleConfig) +
                                                       ".data")
                    ->AbNames;
    }
    co_await WebTaskClient::GetAssetBundleList(
        formatText(HttpsConfig::AssetBundles, HttpsConfig::ResourceUrl, set, GetPlatform()),
        std::move(names));
}
}  // namespace

void HotPortController::created() {
    ComponentSingleton::created();
    Services::deviceReport = *this;
}

void HotPortController::PostSystemMaintenance(Callback<> eventCallback) {
    if (GameStatic::AppRunType != AppRunType::Online) return;
    post(*this, "系统维护\n", HttpsConfig::SystemMaintenance, HotUpdateConfig::SystemMaintenancePlugin(),
         eventCallback, &HotUpdateManager::InitSystemMaintenance, false);
}

void HotPortController::PostPreparationBeforeTrain(const ModuleConfig::PreparationBeforeTrainPlugin& plugin,
                                                   Callback<> eventCallback) {
    post(*this, "课程训练前准备\n", HttpsConfig::PreparationBeforeTrain, plugin, eventCallback,
         &ModuleManager::InitPreparationBeforeTrain);
}

void HotPortController::PostBeginTrain(const ModuleConfig::BeginTrainPlugin& plugin,
                                       Callback<> eventCallback) {
    post(*this, "开始训练\n", HttpsConfig::BeginTrain, plugin, eventCallback, &ModuleManager::InitBeginTrain);
}

void HotPortController::PostKeepTime(const ModuleConfig::KeepTimePlugin& plugin, Callback<> eventCallback) {
    post(*this, "计时\n", HttpsConfig::KeepTime, plugin, eventCallback, false);
}

void HotPortController::PostEndTrain(const ModuleConfig::EndTrainPlugin& plugin, Callback<> eventCallback) {
    endTrain({.Name = "结束训练\n",
              .Url = HttpsConfig::FormalUrl + HttpsConfig::EndTrain,
              .ToJson = toJson(plugin)},
             eventCallback);
}

void HotPortController::PostAddDevicesInfo() {
    const DeviceFacts& device = deviceFacts();
    BasicInfoConfig::DevicesInfoPlugin plugin{
        .manufacturer = device.name,
        .model = device.model,
        .hardware = device.processor,
        .os = UtilityTool::PlatformUtility::GetPlatform(),
        .systemVersion = device.system,
        .softwareVersion = UtilityTool::PlatformUtility::GetFullVersion(),
        .systemMemorySize = device.memory,
        .other = VersionOSManager::GetInstance().VersionStart(),
    };
    WebTaskClient::PostJson({.Name = "星瞳乐园用户设备信息\n",
                             .Url = HttpsConfig::FormalUrl + HttpsConfig::AddDevicesInfo,
                             .ToJson = toJson(plugin),
                             .inBackground = true});
}

void HotPortController::GetAssetBundleConfig(AssetBundleText set) {
    GameStatic::AssetBundleText = set;
    fetchBundles(std::string(enumNames<AssetBundleText>[size_t(set)]));
}
