#pragma once
#include "core/packages/native_scene_config.h"
#include "core/packages/package_tool.h"
#include "core/state/singletons.h"
#include "core/web/callback.h"

// Opens every scene; only a game's restart goes without it. The scene's package is brought up to date under
// the loading overlay, then the action runs, then the scene takes the place of the open one.
class PackageRequest : public ComponentSingleton<PackageRequest>, public IUpdater {
public:
    void UpdatePackage(const std::string& scene, Callback<> action = {});
    void RestUpdatePackage() { UpdatePackage(scene, action); }  // once more
    // For buttons. A screen that is shown without the host stays where it is.
    static void openScene(const std::string& scene);

    void OnMessage(const std::string& msg) override;
    void OnProgress(float progress) override;
    void OnVersion(const std::string& ver) override;
    void OnUpdateFinish(bool result, const std::string& error) override;
    FIELDS(RestUpdatePackage)

private:
    Routine update();
    Routine open();

    std::string scene;
    Callback<> action;
    NativeSceneConfig::Config config;
    Routine running;
};
