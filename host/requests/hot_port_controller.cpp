#include "host/requests/hot_port_controller.h"

#include "core/session/module_manager.h"
#include "core/state/path_static.h"
#include "core/tools/utility_tool.h"
#include "core/web/web_parts.h"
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

// A login that has run out is no answer: the child may log in again.
bool understood(const HttpAnswer& answer) {
    try {
        return answer.ok() && readEnvelope(answer.body).code != 401;
    } catch (const std::exception&) {
        return false;
    }
}

// ---- What the server hasn't heard yet of courses that the child is out of, oldest first

struct Untold {
    std::string child;  // its phone number
    HttpRequest request;
};
std::vector<Untold> untold;
Task<> telling;  // the only one that sends and shortens them

std::string childNow() { return GameStatic::IsLogin ? GameStatic::User_phone : ""; }

// In the name of the child that trained, by its newest login. What comes in meanwhile is taken along.
Task<> tellUntold(int tries = 100, double pause = 3) {
    for (; tries > 0 && !untold.empty(); tries--) {
        co_await realSeconds(pause);
        while (!untold.empty()) {
            Untold& first = untold.front();
            if (first.child == childNow()) first.request.headers = appPost({}).headers;
            if (!understood(co_await fetch(first.request))) break;
            untold.erase(untold.begin());
        }
    }
}

// However it went, the child is out of the course. A server that was away hears of it later: the child should
// not have to train the same minutes again.
Task<> tellTheEnd(HttpFromConfig request, Callback<> then) {
    std::string child = childNow();
    HttpRequest again = appPost(request);
    again.totalLimit = patience.with(again.url).pooled;
    const HttpFromConfig answer = co_await WebTaskClient::PostJson(std::move(request));
    then();
    if (!answer.TextContent.empty()) co_return;
    untold.push_back({std::move(child), std::move(again)});
    if (!telling.running()) telling = tellUntold();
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

Task<> HotPortController::catchUp(Callback<> then) {
    if (!untold.empty()) {
        UserWaits waiting;
        telling.stop();
        telling = tellUntold(1, 0);
        co_await telling;
        if (!untold.empty()) telling = tellUntold();
    }
    then();
}

Routine HotPortController::PostBeginTrain(ModuleConfig::BeginTrainPlugin plugin, Callback<> eventCallback) {
    unheard.reset();
    co_await catchUp({});
    telling.stop();
    untold.clear();  // the next course may be the same one, and what comes later would not fit it
    post(*this, "开始训练\n", HttpsConfig::BeginTrain, plugin, eventCallback, &ModuleManager::InitBeginTrain);
}

void HotPortController::PostKeepTime(const ModuleConfig::KeepTimePlugin& plugin, Callback<> eventCallback) {
    HttpFromConfig record{.Name = "计时\n",
                          .Url = HttpsConfig::FormalUrl + HttpsConfig::KeepTime,
                          .ToJson = toJson(plugin),
                          .IsPopup = false};
    unheard = record;
    record.Success = {*this, [=, this](HttpFromConfig&) {
                          unheard.reset();
                          eventCallback();
                      }};
    // The next record makes up for a lost one, but the last has none after it.
    if (plugin.remainderTrainedTime > 0) WebTaskClient::PostJson(std::move(record));
    else tellTheEnd(std::move(record), {});
}

void HotPortController::courseLeft() {
    if (unheard) tellTheEnd(*std::exchange(unheard, {}), {});
}

void HotPortController::PostEndTrain(const ModuleConfig::EndTrainPlugin& plugin, Callback<> eventCallback) {
    tellTheEnd({.Name = "结束训练\n",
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
