// Whatever the server does to one request of a training day: the app goes on, loses nothing that it has
// stored, and works as before once the server does.
#include <set>

#include "core/state/local_prefs.h"
#include "shell/test_faults.h"

namespace courses {

TEST_P(server_faults, LeaveTheAppUsable) {
    // From the login into a course and out of it again.
    auto trainingDay = [&] {
        open("HomePage");
        tap("同意并开始");
        open("LoginRegist");
        tap("Agreed");
        fill("Phone", phone);
        tap("获取验证码");
        fill("Code", server.smsCode(phone, 3));
        tap("BtnLogin");
        open("Overlay");
        tap("01");
        tap("InstructionsBtn");
        tap("Close");
        tap("StartBtn");
        tap("Start");
        pass(305);  // the whole course with its uploads
        settle();
        pass(25);  // and the rest after it
    };
    LocalPrefs::SetInt("Coins", 42);
    trainingDay();
    std::set<std::string> paths;
    for (const ServerReport& report : server.reports())
        if (report.path.find("/VistaCoachPlus") == std::string::npos &&
            !report.path.starts_with("/logstores"))
            paths.insert(report.path);
    ASSERT_GE(paths.size(), 10u);

    std::string thrown;
    LogHandle listening = logListen([&](LogLevel level, const std::string& text, const std::string&) {
        if (level == LogLevel::exception) thrown += text + "\n";
    });
    for (const std::string& path : paths) {
        SCOPED_TRACE(path);
        ServerFault fault = GetParam().fault;
        fault.path = path;
        server.setFaults({fault});
        trainingDay();
        EXPECT_EQ(thrown, "");
        EXPECT_EQ(LocalPrefs::GetInt("Coins"), 42);

        server.setFaults({});
        open("HomePage");
        closePanels();
        EXPECT_TRUE(findControl("开始训练"));
    }
}

INSTANTIATE_TEST_SUITE_P(
    , server_faults,
    testing::Values(FaultCase{"Nothing", {"", ServerFault::silent}},
                    FaultCase{"CutConnection", {"", ServerFault::broken}},
                    FaultCase{"Status500", {"", ServerFault::error}},
                    FaultCase{"HtmlPage", {"", ServerFault::error, 0, 200}},
                    FaultCase{"WrongShape", {"", ServerFault::error, 0, 200, -1, R"(["code",200])"}},
                    FaultCase{"Code401", {"", ServerFault::expired}},
                    FaultCase{"Code9999",
                              {"", ServerFault::error, 0, 200, -1, R"({"code":9999,"message":"坏了"})"}}),
    [](auto& info) { return info.param.name; });

}  // namespace courses
