#include "core/packages/native_scene_config.h"

#include "core/state/path_static.h"
#include "core/tools/other_tool.h"
#include "engine/base/files.h"

NativeSceneManager::NativeSceneManager() {
    std::string file = contentFolder() + "/" + PathStatic::LocalPath::NATIVESCENECONFIG + ".json";
    try {
        Configs = fromJson<NativeSceneConfig>(readText(file)).Configs;
    } catch (const std::exception& error) {
        logError("{}: {}", file, error.what());
    }
}

bool NativeSceneManager::isOfType(const std::string& scene, NativeSceneConfig::Type type) const {
    for (const auto& config : Configs)
        if (config.SceneName == scene) return config.type == type;
    return false;
}

bool NativeSceneManager::isScreen(const std::string& scene) const {
    return std::ranges::any_of(
        Configs, [&](const auto& config) { return config.SceneName == scene && config.IsScreen; });
}

const NativeSceneConfig::Config* NativeSceneManager::UpdateNativeScene(const std::string& scene) const {
    for (const auto& config : Configs)
        if (config.SceneName == scene) return &config;
    logError("检查该版本没有此游戏:{}", scene);
    OtherTool::WarningTip("检查该版本没有此游戏\n请应用市场下载最新版本");
    return nullptr;
}

std::string NativeSceneManager::GetScenePath(const NativeSceneConfig::Config& config) {
    std::string path =
        formatText("Assets/Scenes/{0}/", enumNames<NativeSceneConfig::Type>[size_t(config.type)]);
    if (!config.SubcontractingName.empty()) path += config.SubcontractingName + "/";
    path += config.SceneFilePath;
    logWarning("{}场景加载路径:{}", config.ChinaSceneName, path);
    return path;
}
