#pragma once
// The content packages that scenes come in: brought up to date whenever one of their scenes opens, and usable
// without a network once they were complete.
#include <memory>
#include <string>

#include "core/state/game_const.h"
#include "engine/world/routine.h"

class ContentPackage;

// Hears how an update goes on.
class IUpdater {
public:
    virtual void OnMessage(const std::string& msg) = 0;
    virtual void OnProgress(float progress) = 0;  // 0 to 1
    virtual void OnVersion(const std::string& ver) = 0;
    virtual void OnUpdateFinish(bool result, const std::string& error) = 0;

protected:
    ~IUpdater() = default;
};

struct PackageTool {
    // The updater hears the end only when the package is complete; else the loading overlay says what is
    // wrong.
    static Task<> UpdatePackage(std::string packageName, IUpdater& updater);
    // Its scenes, pictures and sounds come before all others from now on. Whether there is such a scene.
    static bool LoadSceneAsync(const std::string& path, bool additive, const std::string& packageName);
    static std::shared_ptr<ContentPackage> GetPackage(
        const std::string& packageName = GameConst::MainPackageName);
    static void RemoveAllPackage();  // from the device
};
