#pragma once
// For tests: a child that has trained today, and its way from the home page to a reward screen.
#include "shell/test_shell.h"

namespace pet {

class RewardsTest : public ShellTest {
protected:
    RewardsTest() {
        serveMadeFiles();
        server.train(phone);
        logIn();
    }

    void enter(const std::string& stall = "") {
        open("HomePage");
        if (findControl("同意并开始")) press("同意并开始");
        go("任务");
        if (!stall.empty()) go(stall);
    }
    // Presses what leads to another scene.
    void go(const std::string& wanted) {
        press(wanted);
        pass(2);
        settle();
    }
    int stars() { return server.stars(phone); }
    std::vector<nlohmann::json> claims() const { return sent("/appUser/taskReceive"); }
    void refuseOnce(const std::string& path) {
        server.setFaults({{path, ServerFault::error, 0, 200, 1, R"({"code":500,"message":"服务器在休息"})"}});
    }
};

}  // namespace pet
