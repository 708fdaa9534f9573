#pragma once
// The table of every scene that the app can open. The build makes it from the games' and screens' own rows.
#include <string>
#include <vector>

#include "core/state/singletons.h"
#include "engine/base/json.h"

struct NativeSceneConfig {
    enum class Type {  // of training; also the first folder of a scene's path
        Amblyopia,
        Afterimage,
        Disinhibition,
        FineVision,
        FusedVision,
        Stereoscopic,
        Other,
        PictureBook,
        Theme,
        Simultaneous,
        Enlightenment,
        PreschoolClass
    };
    struct Config {
        std::string ChinaSceneName;  // on the screen
        std::string SceneName;       // the key
        std::string PackageName;
        std::string SceneFilePath;
        std::string SubcontractingName;  // a folder between type and file
        Type type = Type::Amblyopia;
        bool IsPlayGameMusic = false;
        bool IsScreen = false;  // of those around the training, no game
        RECORD(ChinaSceneName, SceneName, PackageName, SceneFilePath, SubcontractingName, type,
               IsPlayGameMusic, IsScreen)
    };
    std::vector<Config> Configs;
    RECORD(Configs)
};

class NativeSceneManager : public Singleton<NativeSceneManager> {
public:
    NativeSceneManager();
    std::vector<NativeSceneConfig::Config> Configs;

    bool isOfType(const std::string& scene, NativeSceneConfig::Type type) const;
    bool isScreen(const std::string& scene) const;

    // None when this version of the app has no such scene; the user is told.
    const NativeSceneConfig::Config* UpdateNativeScene(const std::string& scene) const;
    static std::string GetScenePath(const NativeSceneConfig::Config& config);  // in its package
};
