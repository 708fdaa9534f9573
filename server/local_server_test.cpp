#include "server/local_server.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "engine/base/files.h"
#include "engine/base/folders.h"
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
        chosen.dataFolder = folder + "/data";
        chosen.startDay = "2025-06-02";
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

    std::string folder = newFolder("server_test");
    std::string token;
    LocalServer server{options()};
    Http client;
};

TEST_F(LocalServerTest, LogsInByCodeAndByPassword) {
    EXPECT_EQ(post("/appUser/homeNew")["result"]["trainingModeType"], -1);
    EXPECT_EQ(post("/appUser/module")["code"], 401);
    EXPECT_EQ(post("/center/unlogin/sendCode", {{"phone", "138000"}, {"type", 3}})["code"], 500);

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

TEST_F(LocalServerTest, CodesCannotBeGuessedOrKept) {
    Answer login = {{"phone", "13800000000"}, {"type", 3}, {"code", "wrong"}};
    post("/center/unlogin/sendCode", login);
    std::string code = server.smsCode("13800000000", 3);
    for (int i = 0; i < 5; i++) post("/center/unlogin/captchaLogin", login);
    login["code"] = code;
    EXPECT_EQ(post("/center/unlogin/captchaLogin", login)["code"], 500);

    post("/center/unlogin/sendCode", login);
    login["code"] = server.smsCode("13800000000", 3);
    EXPECT_TRUE(send({server.address() + "/control/day?add=1"}).ok());
    EXPECT_EQ(post("/center/unlogin/captchaLogin", login)["code"], 500);
}

TEST_F(LocalServerTest, SurvivesMalformedRequests) {
    logIn();
    const std::string bodies[] = {
        "{",
        "[]",
        "\xff",
        R"({"index": {}, "trainModelConfigCourseId": []})",
        R"({"index": 1e300})",
        R"({"index": "x", "gameResourceId": "99999999999999999999-1"})",
        R"({"index": )" + std::string(200'000, '[') + std::string(200'000, ']') + "}",
    };
    for (const char* path : {"/appUser/train_course_per_page", "/appUser/keepTime", "/appUser/%ff"})
        for (const std::string& body : bodies) {
            HttpRequest request = postJson(server.address() + path, body);
            request.headers.emplace_back("X-Authorization-Token", token);
            Answer answer = Answer::parse(send(std::move(request)).body);
            EXPECT_EQ(answer["success"], false) << path << body.substr(0, 50);
            EXPECT_NE(answer["message"], "服务器出错了，请稍后再试");
        }
    EXPECT_EQ(send(postJson(server.address() + "/control/faults", "[1]")).status, 400);
    EXPECT_TRUE(send({server.address() + "/control/reports"}).ok());
    EXPECT_EQ(post("/appUser/homeNew")["code"], 200);
}

// The copy is made while the server runs, so it holds what a killed server would leave.
TEST_F(LocalServerTest, WhatWasAnsweredIsOnTheDisk) {
    logIn();
    const Answer course = {{"trainModelConfigCourseId", "1-1"}};
    post("/appUser/beginTrain", course);
    post("/appUser/keepTime", {{"trainModelConfigCourseId", "1-1"}, {"touchDuration", 1000}});
    post("/appUser/endTrain", course);
    server.passDays(1);
    ServerOptions again = options();
    again.dataFolder = folder + "/copy";
    std::filesystem::copy(folder + "/data", again.dataFolder);

    LocalServer second(again);
    HttpRequest request = postJson(second.address() + "/appUser/training_protocols_training_list", "");
    request.headers.emplace_back("X-Authorization-Token", token);
    EXPECT_EQ(Answer::parse(send(std::move(request)).body)["result"]["currentIndex"], 2);
    EXPECT_EQ(second.stars("13800000000"), 25);
}

TEST_F(LocalServerTest, FailsOnRequestOfAnotherProgram) {
    std::string faults = R"([{"path": "/appUser/homeNew", "fault": "expired", "times": 1}])";
    EXPECT_TRUE(send(postJson(server.address() + "/control/faults", faults)).ok());
    EXPECT_EQ(post("/appUser/homeNew")["code"], 401);
    EXPECT_EQ(post("/appUser/homeNew")["code"], 200);
    EXPECT_EQ(Answer::parse(send({server.address() + "/control/reports?path=/appUser"}).body).size(), 2u);
    HttpRequest page{server.address() + "/control/day?add=1"};
    page.headers = {{"User-Agent", "Mozilla/5.0"}};
    EXPECT_EQ(send(std::move(page)).status, 400) << "no page in a browser steers it";
}

TEST_F(LocalServerTest, KeepsItsKeyAndServesNothingElse) {
    struct stat key {};
    ASSERT_EQ(stat((folder + "/identity/key.pem").c_str(), &key), 0);
    EXPECT_EQ(key.st_mode & 077, 0u);
    EXPECT_EQ(send({server.content() + "/..%2f..%2f..%2fCMakeLists.txt"}).status, 404);
    EXPECT_EQ(post("/../data/parents")["code"], 401);
}
