#include "core/packages/package_tool.h"

#include "core/state/game_static.h"
#include "core/state/host_services.h"
#include "core/state/local_prefs.h"
#include "core/state/path_static.h"
#include "core/tools/utility_tool.h"
#include "core/web/https_config.h"
#include "engine/draw/picture.h"
#include "engine/media/sound.h"
#include "engine/net/packages.h"

namespace {
using UtilityTool::PlatformUtility::GetVersion;

std::map<std::string, std::shared_ptr<ContentPackage>>& packages() {
    static auto& all = *new std::map<std::string, std::shared_ptr<ContentPackage>>;
    return all;
}

// The package of the open scene; a reload finds it here again.
struct OpenPackage : ContentSource {
    std::optional<std::string> read(const std::string& file) override { return package->read(file); }
    std::string folderOf(const std::string& file) override { return package->folderOf(file); }

    std::shared_ptr<ContentPackage> package;
    std::string folder;
    std::shared_ptr<void> pictures, sounds;

    void take(std::shared_ptr<ContentPackage> next) {
        package = std::move(next);
        forgetContent();
        if (folder == package->folder()) return;
        folder = package->folder();
        pictures = addPictureSource(pictureFolder(folder));
        sounds = addSoundFolder(folder);
    }
};

bool fromServer() {
    return GameStatic::UpdateMode == UpdateMode::HostMode || GameStatic::UpdateMode == UpdateMode::WebMode;
}

void tellFailure(const char* title, const char* content) {
    if (Services::loading) Services::loading->ShowMessage(title, content);
}

void tellDiskFull() { tellFailure("设备存储空间不足！", "\n请清理存储空间后重试！"); }

void finish(IUpdater& updater) {
    updater.OnProgress(1);
    updater.OnMessage("正在解压资源中，请耐心等待！");
    updater.OnUpdateFinish(true, "");
}
}  // namespace

std::shared_ptr<ContentPackage> PackageTool::GetPackage(const std::string& packageName) {
    auto& package = packages()[packageName];
    if (package) return package;
    std::string folder = formatText("/Parcelia/{}/{}/{}", UtilityTool::PlatformUtility::GetPlatform(),
                                    GetVersion(), packageName);
    package = std::make_shared<ContentPackage>(ContentPackage::Place{
        HttpsConfig::ResourceUrl + folder, HttpsConfig::FallbackUrl + folder,
        PathStatic::PersistentDataPath::PACKAGECACHE() + "/" + packageName, GetVersion()});
    logInfo("运行平台:{}\n程序版本号:{}\n主要地址:{}\n备用地址:{}",
            UtilityTool::PlatformUtility::GetPlatform(), GetVersion(), HttpsConfig::ResourceUrl + folder,
            HttpsConfig::FallbackUrl + folder);
    return package;
}

Task<> PackageTool::UpdatePackage(std::string packageName, IUpdater& updater) {
    constexpr const char* noNetwork = "请检查设备网络连接！";
    if (!fromServer()) co_return finish(updater);  // the app brings its scenes along
    auto package = GetPackage(packageName);
    std::string versionKey = packageName + "GameVersion";

    ContentPackage::Version version = co_await package->askVersion();
    if (!version.error.empty()) {
        logError("Parcelia检查版本:\n{}", version.error);
        std::string stored = LocalPrefs::GetString(versionKey);
        if (stored.empty()) co_return tellFailure(noNetwork, "\n线上资源清单文件请求失败！");
        updater.OnVersion(stored);
        if (!package->openStored(stored))
            co_return tellFailure(noNetwork, "\n尝试加载本地资源清单文件失败！");
        if (!package->missing().empty()) co_return tellFailure(noNetwork, "\n尝试加载本地资源清单内容失败！");
        co_return finish(updater);
    }

    updater.OnVersion(version.name);
    if (std::string error = co_await package->openVersion(version.name); !error.empty()) {
        logError("Parcelia资源清单:\n{}", error);
        if (package->diskFailed()) co_return tellDiskFull();
        co_return tellFailure(noNetwork, "\n线上资源清单文件请求失败！");
    }
    if (!package->missing().empty()) {
        std::string error = co_await package->download([&updater](const ContentPackage::Progress& now) {
            updater.OnMessage(formatText("芽芽正在努力加载第{0}/{1}个文件", now.filesDone, now.files));
            updater.OnProgress(now.bytes ? float(std::nearbyint(100.0 * now.bytesDone / now.bytes) / 100)
                                         : 1);
        });
        if (!error.empty()) {
            logError("Parcelia下载失败:\n{}", error);
            updater.OnMessage(error);
            if (package->diskFailed()) co_return tellDiskFull();
            co_return tellFailure("请检查网络或重试！", "\n线上服务器资源请求失败！");
        }
    }
    LocalPrefs::SetString(versionKey, version.name);
    finish(updater);
}

bool PackageTool::LoadSceneAsync(const std::string& path, bool additive, const std::string& packageName) {
    static auto open = std::make_shared<OpenPackage>();
    static std::shared_ptr<void> added;
    if (fromServer()) {
        open->take(GetPackage(packageName));
        if (!added) added = addContentSource(open);
    }
    std::string scene = UtilityTool::PathUtility::RemoveExtension(path.substr(path.rfind('/') + 1));
    if (!sceneExists(scene)) return false;
    UtilityTool::ScenesUtility::LoadScene(scene, additive);
    return true;
}

void PackageTool::RemoveAllPackage() {
    packages().clear();
    deleteFile(PathStatic::PersistentDataPath::PACKAGECACHE());
    logInfo("清理成功");
}
