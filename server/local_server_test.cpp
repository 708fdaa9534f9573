#include "server/local_server.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/base/files.h"
#include "engine/net/http.h"

using Answer = nlohmann::json;

class LocalServerTest : public ::testing::Test {
protected:
    LocalServerTest() { client.trust(server.certificate()); }
    ~LocalServerTest() override { deleteFile(folder); }

    ServerOptions options() {
        writeFile(folder + "/scenes.json", R"({"Configs": [
            {"SceneName": "StarTap", "ChinaSceneName": "点星星", "type": 0},
            {"SceneName": "StarTapVR", "ChinaSceneName": "点星星VR", "type": 0},
            {"SceneName": "HomePage", "ChinaSceneName": "首页", "type": 6}]})");
        ServerOptions chosen;
        chosen.identityFolder = folder + "/identity";
        chosen.sceneTable = folder + "/scenes.json";
        return chosen;
    }

    HttpAnswer send(HttpRequest request) {
        std::optional<HttpAnswer> answer;
        client.send(std::move(request), [&](HttpAnswer got) { answer = std::move(got); });
        while (!answer) client.pump();
        return *answer;
    }
    Answer post(const std::string& path, const Answer& body = Answer::object()) {
        HttpRequest request = postJson(server.address() + path, body.dump());
        if (!token.empty()) request.headers.emplace_back("X-Authorization-Token", token);
        return Answer::parse(send(std::move(request)).body);
    }
    void logIn() {
        post("/center/unlogin/sendCode", {{"phone", "13800000000"}, {"type", 3}});
        Answer answer =
            post("/center/unlogin/captchaLogin",
                 {{"phone", "13800000000"}, {"type", 3}, {"code", server.smsCode("13800000000", 3)}});
        token = answer["result"]["token"];
    }

    std::string folder = std::filesystem::temp_directory_path() / ("server_test_" + std::to_string(getpid()));
    std::string token;
    LocalServer server{options()};
    Http client;
};

TEST_F(LocalServerTest, LogsInByCodeAndByPassword) {
    EXPECT_EQ(post("/appUser/homeNew")["result"]["trainingModeType"], -1);
    EXPECT_EQ(post("/appUser/module")["code"], 401);

    const Answer phone = {{"phone", "13800000000"}, {"type", 5}, {"password", "secret"}};
    post("/center/unlogin/sendCode", phone);
    Answer change = phone;
    change["code"] = "wrong";
    EXPECT_EQ(post("/center/unlogin/modifyPassword", change)["code"], 500);
    change["code"] = server.smsCode("13800000000", 5);
    EXPECT_EQ(post("/center/unlogin/modifyPassword", change)["code"], 200);
    EXPECT_EQ(post("/center/unlogin/modifyPassword", change)["code"], 500) << "a code works once";

    EXPECT_EQ(
        post("/center/unlogin/accountPasswordLogin", {{"phone", "13800000000"}, {"password", "x"}})["code"],
        500);
    Answer login = post("/center/unlogin/accountPasswordLogin", phone);
    token = login["result"]["token"];
    EXPECT_EQ(post("/appUser/homeNew")["result"]["trainingModeType"], 8);
    for (const ServerReport& report : server.reports())
        EXPECT_FALSE(report.body.contains("password") || report.body.contains("code"));

    token.back() ^= 1;
    EXPECT_EQ(post("/appUser/homeNew")["code"], 401);
}

TEST_F(LocalServerTest, RunsACourse) {
    logIn();
    Answer page = post("/appUser/training_protocols_training_list")["result"]["trainModuleList"][0];
    auto course = [&](int place) {
        return post("/appUser/train_course_per_page",
                    {{"trainModelConfigId", page["trainModelConfigId"]},
                     {"index", page["page"]}})["result"]["trainList"][place];
    };
    EXPECT_EQ(course(0)["trainStatus"], 1);
    EXPECT_EQ(course(1)["gameResourceId"], "StarTap") << "the other one is for a headset";

    Answer ids = {{"gameResourceId", "StarTap"},
                  {"trainModelConfigCourseId", course(0)["trainModelConfigCourseId"]}};
    Answer begun = post("/appUser/beginTrain", ids)["result"];
    EXPECT_EQ(begun["gameClientName"], "StarTap");
    EXPECT_EQ(begun["courseTime"], 300);

    Answer time = ids;
    time["remainderTrainedTime"] = 120.5;
    EXPECT_EQ(post("/appUser/keepTime", time)["code"], 200);
    EXPECT_EQ(course(0)["timeRemaining"], 120);
    EXPECT_EQ(post("/appUser/checkCurrentGameResource",
                   {{"gameResourceId", "StarTap"},
                    {"trainModelConfigCourseId", "1-2"}})["result"]["trainModelConfigCourseId"],
              "1-1")
        << "an open course comes first";
    EXPECT_EQ(post("/appUser/beginTrain", ids)["result"]["courseTime"], 120.5);
    EXPECT_EQ(post("/appUser/endTrain", ids)["code"], 200);
    EXPECT_EQ(course(0)["trainStatus"], 3);
    EXPECT_EQ(course(1)["trainStatus"], 1);
    EXPECT_EQ(server.reports("/appUser/keepTime")[0].body["remainderTrainedTime"], 120.5);
}

TEST_F(LocalServerTest, FailsOnRequestOfAnotherProgram) {
    std::string faults = R"([{"path": "/appUser/homeNew", "fault": "expired", "times": 1}])";
    EXPECT_TRUE(send(postJson(server.address() + "/control/faults", faults)).ok());
    EXPECT_EQ(post("/appUser/homeNew")["code"], 401);
    EXPECT_EQ(post("/appUser/homeNew")["code"], 200);
    EXPECT_EQ(Answer::parse(send({server.address() + "/control/reports?path=/appUser"}).body).size(), 2u);
}

TEST_F(LocalServerTest, KeepsItsKeyAndServesNothingElse) {
    struct stat key {};
    ASSERT_EQ(stat((folder + "/identity/key.pem").c_str(), &key), 0);
    EXPECT_EQ(key.st_mode & 077, 0u);
    EXPECT_EQ(send({server.content() + "/%2e%2e/%2e%2e/%2e%2e/CMakeLists.txt"}).status, 404);
    EXPECT_EQ(post("/../plan")["code"], 401);
}
