#include "core/packages/package_request.h"

#include "core/state/game_static.h"
#include "core/state/host_services.h"
#include "core/tools/other_tool.h"

void PackageRequest::UpdatePackage(const std::string& wantedScene, Callback<> wantedAction) {
    scene = std::string(wantedScene);
    action = std::move(wantedAction);
    const auto* found = NativeSceneManager::GetInstance().UpdateNativeScene(scene);
    if (!found) return;
    config = *found;
    GameStatic::IsGameBgm = config.IsPlayGameMusic;
    if (Services::loading) Services::loading->LoadSceneSet(true);
    running.stop();  // the last request counts
    running = update();
}

void PackageRequest::openScene(const std::string& scene) {
    if (Instance) Instance->UpdatePackage(scene);
}

Routine PackageRequest::update() {
    try {
        co_await PackageTool::UpdatePackage(config.PackageName, *this).tied();
    } catch (const std::exception&) {  // the log has it
        if (Services::loading)
            Services::loading->ShowMessage("请检查网络或重试！", "\n线上服务器资源请求失败！");
    }
}

void PackageRequest::OnMessage(const std::string& msg) {
    if (Services::loading) Services::loading->SetVersionProgressInfo(msg, "", 0);
}

void PackageRequest::OnProgress(float progress) {
    if (Services::loading) Services::loading->SetVersionProgressInfo("", "", progress);
}

void PackageRequest::OnVersion(const std::string& ver) {
    if (Services::loading)
        Services::loading->SetVersionProgressInfo("", config.ChinaSceneName + "," + ver, 0);
}

void PackageRequest::OnUpdateFinish(bool result, const std::string& error) {
    if (!error.empty()) logError("OnUpdateFinish:{}", error);
    if (result) open();
}

// The action still meets the old scene, but nobody sees what it shows there.
Routine PackageRequest::open() {
    if (PackageTool::LoadSceneAsync(NativeSceneManager::GetScenePath(config), false, config.PackageName)) {
        const std::string opened = scene;
        // The old scene may restart itself later in this frame, and the last request would count.
        co_await frameEnd();
        action();
        if (scene == opened) loadScene(opened);
        co_await nextFrame();
    } else {
        OtherTool::WarningTip("检查该版本没有此游戏\n请应用市场下载最新版本");
    }
    if (Services::loading) Services::loading->LoadSceneSet(false);
}
