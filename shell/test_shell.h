#pragma once
// For tests: a screen of the app inside its host, with a server and a finger.
#include <filesystem>

#include "engine/ui/test_hand.h"
#include "host/host_test.h"

class ShellTest : public HostTest {
protected:
    static constexpr const char* phone = "13800000000";

    ShellTest() {
        useVirtualClock(1717203600000);
        NativeSceneManager::GetInstance().Configs =
            NativeSceneManager().Configs;  // scenes open as in the app
    }

    // The content server hands out all that the build has made for it. Not together with serve().
    void serveMadeFiles() {
        std::filesystem::create_directory_symlink(std::filesystem::absolute(contentFolder() + "/../media"),
                                                  folder + "/content");
    }

    void open(const std::string& scene) {
        loadScene(scene);
        settle();
        ASSERT_EQ(sceneName(), scene);
    }
    // Until every answer is there and shown.
    static void settle() {
        int quiet = 0;
        waitFor([&] { return (quiet = http().busy() ? 0 : quiet + 1) > 10; });
    }

    static constexpr double oddFrame = 0.07;  // no whole number of them fits into an upload interval
    // Frames and the server take turns, so that no request is late in the day's own time.
    static void pass(double seconds) {
        for (double left = seconds; left > 1e-9; left -= oddFrame) {
            while (http().busy()) {
                http().pump();
                std::this_thread::yield();
            }
            runFrame(oddFrame, false);
        }
    }

    void press(const std::string& wanted, int number = 1) {
        settle();
        Ref<Control> control = findControl(wanted, number);
        for (; control && !seen(*control); control = findControl(wanted, number)) runFrame(0.1, false);
        ASSERT_TRUE(control) << "nothing to press is called " << wanted;
        Vec2 place = fingerPlace(*control);
        input.feed(FingerDown{0, place});
        runFrame(0.02, false);
        if (control && !containsScreenPoint(control->object(), place))
            place = fingerPlace(*control);  // its panel is still popping in
        input.feed(FingerUp{0, place});
        runFrame(0.02, false);
        settle();
    }
    void write(const std::string& field, const std::string& text) {
        press(field);
        input.feed(TextTyped{text});
        runFrame(0.02, false);
    }

    void logIn(const std::string& as = phone) {
        HostTest::logIn(as);
        settle();
    }
    // The server's next answer to this path, in place of its own.
    void answerWith(const std::string& path, const nlohmann::json& result) {
        server.setFaults({{path, ServerFault::error, 0, 200, 1,
                           nlohmann::json{{"code", 200}, {"result", result}}.dump()}});
    }

    std::vector<nlohmann::json> sent(const std::string& path) const {
        std::vector<nlohmann::json> bodies;
        for (auto& report : server.reports(path)) bodies.push_back(report.body);
        return bodies;
    }
};
