/*
 * Puts a small but complete surrounding around the code under test. WebTest starts a local server
 * in a fresh folder, points the data folder and HttpsConfig at it, and creates a TestHost, which
 * enters itself in all slots of Services. What the app then says through these interfaces gathers
 * in one text, which a test takes with heard(). The app moves on only while frames run, which
 * waitFor() and finish() do.
 */
#pragma once
// For tests: a server, and a host that writes down what the app says.
#include <gtest/gtest.h>

#include <thread>

#include "core/state/host_services.h"
#include "core/state/path_static.h"
#include "core/state/singletons.h"
#include "core/web/https_config.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/base/settings.h"
#include "engine/net/http.h"
#include "engine/world/test_world.h"
#include "server/local_server.h"

class TestHost : public ComponentSingleton<TestHost>,
                 public Toasts,
                 public LoadingOverlay,
                 public SystemPanels,
                 public PanelStack,
                 public DeviceReport,
                 public Courses {
public:
    std::string said;  // since it was last asked
    bool spinner = false, loading = false;

    void created() override {
        // Sets Instance, which WebTest reads right after add().
        ComponentSingleton::created();
        // Has to outlast a change of scene: once the host is gone, all services read as empty.
        keepForever(object());
        Services::toasts = *this;
        Services::loading = *this;
        Services::panels = *this;
        Services::panelStack = *this;
        Services::deviceReport = *this;
        Services::courses = *this;
    }
    // A toast "a" and then an expired login read as "toast a; login expired".
    void say(const std::string& what) { said += (said.empty() ? "" : "; ") + what; }
    std::string heard() { return std::exchange(said, ""); }

    void WarningTip(const std::string& text) override { say("toast " + text); }
    // Switches are kept as a state and not said, so heard() holds messages only.
    void SetWaitLoadActive(bool on) override { spinner = on; }
    void LoadSceneSet(bool on) override { loading = on; }
    void SetVersionProgressInfo(const std::string&, const std::string&, float) override {}
    void ShowMessage(const std::string& title, const std::string& content) override { say(title + content); }
    void OpenLoginExpired() override { say("login expired"); }
    void OpenNotReachable() override { say("not reachable"); }
    void OpenDataHttpFail() override { say("no data"); }
    void ClearObject() override { say("panels cleared"); }
    void PostAddDevicesInfo() override { say("device"); }
    void leaveCourse() override { say("course left"); }
    FIELDS()
};

class WebTest : public ::testing::Test {
protected:
    WebTest() {
        setDataFolder(folder + "/data");
        // After setDataFolder(), so that the settings belong to the new folder.
        reopenSettings();
        http().trust(server.certificate());
        http().setOffline(false);
        HttpsConfig::FormalUrl = server.address();
        // Main and fallback address are the same, so a second try asks this server again.
        HttpsConfig::ResourceUrl = HttpsConfig::FallbackUrl = server.content();
        makeObject("Host")->add<TestHost>();
        host = TestHost::Instance;
    }
    ~WebTest() override {
        // The world goes first, while the folder that its components may use still exists.
        endWorld();
        deleteFile(folder);
        reopenSettings();
    }

    ServerOptions options() {
        ServerOptions chosen;
        chosen.identityFolder = folder + "/identity";
        chosen.dataFolder = folder + "/server";
        chosen.startDay = "2025-06-02";
        chosen.contentFolders = {folder + "/content"};
        return chosen;
    }
    // On the content server.
    void serve(const std::string& path, std::string_view content) {
        // The path has to begin with a slash, as it is joined straight to the folder's name.
        writeFile(folder + "/content/VistaCoachPlus" + path, content);
    }

    // Runs frames of 1 ms until the condition holds, for at most 60 seconds of real time. The
    // sleep leaves other threads time to work. A timeout marks the test as failed but doesn't end
    // it.
    static void waitFor(const std::function<bool()>& condition) {
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
        while (!condition() && std::chrono::steady_clock::now() < end) {
            runFrame(0.001, false);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(condition());
    }
    template <class Result>
    static Result finish(Task<Result> task) {
        waitFor([&] { return !task.running(); });
        if constexpr (!std::is_void_v<Result>) return task.result();
    }

    // Has to stand before server: members are built in the order of their declaration, and
    // options() already reads the folder.
    std::string folder = newFolder("web_test");
    LocalServer server{options()};
    Ref<TestHost> host;
};
