/*
 * Sets up what a single scene needs to run alone. Stage gives it a new data folder, a virtual
 * clock and resources from the build's own folder. loadFromPackage turns the resource address to
 * the packages for the length of a download, running frames itself until the task ends, and then
 * opens the scene.
 */
#include "app/stage.h"

#include <netinet/in.h>
#include <sys/socket.h>

#include <cstdlib>
#include <thread>

#include "core/packages/native_scene_config.h"
#include "core/packages/package_tool.h"
#include "core/state/game_static.h"
#include "core/web/https_config.h"
#include "core/web/web_parts.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/net/http.h"
#include "engine/world/content.h"

namespace {
// Keeps only the final result, which stays false if the update never reports an end.
struct Update : IUpdater {
    void OnMessage(const std::string&) override {}
    void OnProgress(float) override {}
    void OnVersion(const std::string&) override {}
    void OnUpdateFinish(bool result, const std::string&) override { complete = result; }
    bool complete = false;
};
}  // namespace

Stage::Stage() : data(newFolder("look")) {
    setDataFolder(data);
    useVirtualClock(1717203600000);  // a Saturday morning
    // Skins and themes come straight from the build.
    HttpsConfig::ResourceUrl = HttpsConfig::FallbackUrl =
        "file://" + programFolder() + "/media/VistaCoachPlus";
}

Stage::~Stage() { deleteFile(data); }

void silenceServer() {
    // The port is left at 0, so the system picks a free one; getsockname then writes it into
    // `address` for the URL below.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    auto* any = reinterpret_cast<sockaddr*>(&address);
    socklen_t size = sizeof address;
    // Closing it would turn waiting requests into refused ones.
    int listener = socket(AF_INET, SOCK_STREAM, 0);  // open until the program ends
    if (bind(listener, any, size) || listen(listener, SOMAXCONN) || getsockname(listener, any, &size))
        throw std::runtime_error("can't listen on this machine");
    HttpsConfig::FormalUrl = HttpsConfig::ComFormalUrl =
        "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    patience.pooled = patience.waiting = std::chrono::hours(1);
}

void loadFromPackage(const std::string& scene) {
    const auto* row = NativeSceneManager::GetInstance().UpdateNativeScene(scene);
    if (!row) throw std::runtime_error(scene + " is not in the table");
    const std::string media = HttpsConfig::ResourceUrl;
    HttpsConfig::ResourceUrl = "file://" + programFolder() + "/packages/VistaCoachPlus";
    GameStatic::UpdateMode = UpdateMode::HostMode;
    Update update;
    for (Task<> task = PackageTool::UpdatePackage(row->PackageName, update); task.running();) {
        runFrame(0, false);
        // The virtual clock stands still while a request is under way, so the real length of a
        // transfer doesn't count on it. Otherwise each round moves it by 0.01, and tasks that wait
        // for time go on.
        if (!http().busy()) moveVirtualClock(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    HttpsConfig::ResourceUrl = media;
    // The scene is opened only after the update has reported success.
    if (!update.complete || !PackageTool::LoadSceneAsync(row->SceneFilePath, false, row->PackageName))
        throw std::runtime_error(scene + " is not in its package");
    for (const std::string& problem : checkContent(scene + ".scene")) logError("{}", problem);
}

std::optional<std::string> SingleFile::read(const std::string& file) {
    // Answers to the bare file name only; any other name gives an empty optional.
    if (file != path.filename()) return {};
    return readText(path);
}
