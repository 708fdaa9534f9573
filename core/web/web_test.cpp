#include "core/session/module_manager.h"
#include "core/state/game_static.h"
#include "core/test_host.h"
#include "core/web/pooled_http_web.h"
#include "core/web/web_parts.h"
#include "core/web/web_task_client.h"

TEST_F(WebTest, WhatServersJsonLeavesOutLeadsToThisMachine) {
    setenv("XDG_DATA_HOME", folder.c_str(), true);
    LocalServer here({.identityFolder = localServerFolder()});
    writeFile(folder + "/servers.json", R"({"ResourceUrl": "https://files.example.org"})");
    setenv("EYES_SERVERS", (folder + "/servers.json").c_str(), true);
    HttpsConfig::readServers();
    finish(PooledHttpWeb::PostJson({.Name = "问", .Url = here.address() + HttpsConfig::SystemMaintenance}));
    EXPECT_EQ(host->heard(), "");
}

// Everything that a server can do to the app, and what the user hears of it from either client.
TEST_F(WebTest, ServerFaults) {
    const std::string path = "/statistics/systemMaintenance";
    const std::string lost = "网络连接无法请求,检测没有移动网络", refused = "网络协议错误,刷新网络连接";
    const std::string unread = "fail; toast 服务器开小差了\n请稍后再试";
    auto page = [&](int status, const std::string& body = "") {
        return std::vector<ServerFault>{{path, ServerFault::error, 0, status, -1, body}};
    };
    struct Case {
        const char* name;
        std::vector<ServerFault> faults;
        std::string async, pooled;  // what is heard, callbacks included
    };
    for (const Case& one : std::vector<Case>{
             {"good", {}, "success", "success"},
             {"code 0", page(200, R"({"code":0,"message":"零"})"), "fail; toast 零", "success"},
             {"no code", page(200, R"({"result":{}})"), "fail; toast ", "success"},
             {"nothing",
              {{path, ServerFault::silent}},
              "fail; no data; toast Code:0,Info:问" + lost,
              "toast Info:问\nMeg:请求未在指定时间内完成; fail; no data"},
             {"cut connection",
              {{path, ServerFault::broken}},
              "fail; no data; toast Code:200,Info:问" + lost,
              "toast Info:问\nMeg:请求执行过程中出现意外错误; fail; no data"},
             {"status 500", page(500), "fail; no data; toast Code:500,Info:问" + refused, unread},
             {"HTML page", page(200),
              "fail; no data; toast Code:200,Info:问访问成功地址:" + server.address() + path, unread},
             {"wrong shape", page(200, R"(["code",200])"),
              "fail; no data; toast Code:200,Info:问访问成功地址:" + server.address() + path, unread},
             {"code 401", {{path, ServerFault::expired}}, "login expired", "login expired"},
             {"status 401", page(401), "fail; login expired", "login expired"},
             {"code 9999", page(200, R"({"code":9999,"message":"坏了"})"), "fail; toast 坏了",
              "fail; toast 坏了"},
         }) {
        SCOPED_TRACE(one.name);
        server.setFaults(one.faults);
        bool silent = !one.faults.empty() && one.faults[0].kind == ServerFault::silent;
        patience.pooled = patience.waiting = std::chrono::milliseconds(silent ? 300 : 10'000);
        HttpFromConfig request{.Name = "问", .Url = server.address() + path, .ToJson = R"({"platform":1})"};
        request.Success = {*host, [&](HttpFromConfig&) { host->say("success"); }};
        request.Fail = {*host, [&](HttpFromConfig&) { host->say("fail"); }};
        finish(WebTaskClient::PostJson(request));
        EXPECT_EQ(host->heard(), one.async);
        finish(PooledHttpWeb::PostJson(request));
        EXPECT_EQ(host->heard(), one.pooled);
        EXPECT_FALSE(host->spinner);
    }

    // In the background only the pooled client still speaks.
    server.setFaults({{path, ServerFault::broken}});
    HttpFromConfig quiet{.Name = "问", .Url = server.address() + path, .IsPopup = false};
    finish(WebTaskClient::PostJson(quiet));
    EXPECT_EQ(host->heard(), "");
    finish(PooledHttpWeb::PostJson(quiet));
    EXPECT_EQ(host->heard(), "toast Info:问\nMeg:请求执行过程中出现意外错误");

    http().setOffline(true);
    finish(PooledHttpWeb::PostJson(quiet));
    EXPECT_EQ(host->heard(), "");
    quiet.IsPopup = true;
    finish(PooledHttpWeb::PostJson(quiet));
    EXPECT_EQ(host->heard(), "not reachable");
}

// Answers come when their screen is long gone.
TEST_F(WebTest, CallsNobodyWhoIsGone) {
    Ref<Object> screen = makeObject("Screen");
    TestHost& waiting = screen->add<TestHost>();
    bool called = false;
    auto task = WebTaskClient::PostJson({.Name = "问",
                                         .Url = server.address() + "/statistics/systemMaintenance",
                                         .Success = {waiting, [&](HttpFromConfig&) { called = true; }}});
    destroyNow(screen);
    EXPECT_FALSE(finish(task).TextContent.empty());
    EXPECT_FALSE(called);
}

TEST_F(WebTest, KeepsSecretsOutOfTheLog) {
    std::string logged;
    auto log =
        logListen([&](LogLevel, const std::string& text, const std::string&) { logged += text + "\n"; });
    const std::string phone = "13800138000", token = "a1b2.c3d4";
    server.setFaults(
        {{"/center/unlogin/captchaLogin", ServerFault::error, 0, 200, -1,
          R"({"code":200,"result":{"phone":")" + phone + R"(","token" : ")" + token + R"("}})"}});
    HttpFromConfig login{.Name = "登录", .Url = HttpsConfig::FormalUrl + HttpsConfig::CaptchaLogin};
    finish(WebTaskClient::PostJson(login));
    finish(PooledHttpWeb::PostJson(login));
    GameStatic::User_token = token;
    finish(WebTaskClient::GetWithParams({.Name = "页", .Url = server.address() + "/missing"},
                                        {{"phone", phone}, {"key", token}}));
    EXPECT_NE(logged.find("result"), std::string::npos);
    EXPECT_EQ(logged.find(phone), std::string::npos) << logged;
    EXPECT_EQ(logged.find(token), std::string::npos) << logged;
}

TEST_F(WebTest, KeepsDownloadsOnTheDevice) {
    serve("/TextAsset/words.txt", "one");
    HttpFromConfig words{.Name = "词", .Url = server.content() + "/TextAsset/words.txt"};
    std::string file = PathStatic::PersistentDataPath::TEXTFILE() + "/words.txt";

    // An error page never becomes the file, whatever its status.
    HttpFromConfig pooled = words;
    pooled.SavePath = file;
    for (const ServerFault& fault : {ServerFault{"/VistaCoachPlus", ServerFault::error, 0, 503},
                                     {"/VistaCoachPlus", ServerFault::error, 0, 200},
                                     {"/VistaCoachPlus", ServerFault::broken}}) {
        server.setFaults({fault});
        EXPECT_EQ(finish(WebTaskClient::GetText(words)).TextContent, "");
        EXPECT_EQ(finish(PooledHttpWeb::GetTxtDate(pooled)).TextContent, "");
        EXPECT_FALSE(fileExists(file));
    }

    server.setFaults({});
    size_t before = server.reports().size();
    auto first = WebTaskClient::GetText(words), second = WebTaskClient::GetText(words);
    EXPECT_EQ(finish(first).TextContent, "one");
    EXPECT_EQ(finish(second).Url, "file://" + file);
    EXPECT_EQ(server.reports().size(), before + 1) << "two who ask at once share one download";
    serve("/TextAsset/words.txt", "two");
    EXPECT_EQ(finish(WebTaskClient::GetText(words)).TextContent, "one");
    writeFile(file, "");  // what a power cut can leave
    EXPECT_EQ(finish(WebTaskClient::GetText(words)).TextContent, "two");
}

TEST_F(WebTest, FetchesAPictureAnewThatDoesNotLoad) {
    Pixels pixels(2, 2);
    Bytes png = encodePng(pixels);
    serve("/Texture/a.png", std::string(png.begin(), png.end()));
    std::string file = PathStatic::PersistentDataPath::TEXTUREFILE() + "/a.png";
    writeFile(file, "<html>");
    EXPECT_TRUE(finish(WebTaskClient::GetTexture({.Name = "图", .Url = server.content() + "/Texture/a.png"}))
                    .Texture2D);
    EXPECT_EQ(readBytes(file), png);
}

TEST_F(WebTest, TakesTheGamesSettingsFromTheCourse) {
    auto& manager = ModuleManager::GetInstance();
    struct Case {
        const char* course;
        int difficulty;
        ThemeSkin theme;
    };
    for (const Case& one :
         {Case{R"({"difficulty":0})", 3, ThemeSkin::Bears},
          Case{R"({"difficulty":1,"topicGameType":14})", 0, ThemeSkin::Tiger},
          Case{R"({"difficulty":3,"topicGameType":99,"gratingResource":null})", 2, ThemeSkin::Bears}}) {
        GameStatic::RasterCNName = "old";
        manager.InitBeginTrain(R"({"code":200,"result":)" + std::string(one.course) + "}");
        EXPECT_EQ(GameStatic::GameTrainDifficulty, one.difficulty) << one.course;
        EXPECT_EQ(GameStatic::ThemeName, one.theme) << one.course;
        EXPECT_EQ(GameStatic::RasterCNName, "");
    }
    manager.InitBeginTrain(R"({"result":{"gameClientName":"Pop","courseTime":60}})");
    EXPECT_ANY_THROW(manager.InitBeginTrain(R"({"result":{"gameClientName":"Other","courseTime":"soon"}})"));
    EXPECT_EQ(manager.BeginTrainResult.gameClientName, "Pop")
        << "an answer that can't be read changes nothing";
}

TEST_F(WebTest, PlaysASoundBehindASignedLink) {
    serve("/voice.mp3", readText(contentFolder() + "/../media/VistaCoachPlus" + HttpsConfig::RestBegins));
    std::string link = server.content() + "/voice.mp3?signature=" + std::string(400, 'f');
    for (int i = 0; i < 2; i++) EXPECT_TRUE(finish(WebTaskClient::GetAudioClip({.Url = link})).AudioClip);
    EXPECT_EQ(server.reports("/VistaCoachPlus/voice.mp3").size(), 1u);
}

TEST_F(WebTest, CoversTheScreenUntilTheLastAnswerThatTheUserWaitsFor) {
    server.setFaults({{"/slow", ServerFault::slow, 1}});
    auto ask = [&](const char* path, bool isPopup, bool inBackground = false) {
        return HttpFromConfig{
            .Url = server.address() + path, .IsPopup = isPopup, .inBackground = inBackground};
    };
    auto log = PooledHttpWeb::PostJson(ask("/slow", false)),
         report = WebTaskClient::PostJson(ask("/slow", true, true));
    EXPECT_FALSE(host->spinner);
    auto order = WebTaskClient::PostJson(ask("/slow", true));
    for (bool isPopup : {false, true}) finish(PooledHttpWeb::PostJson(ask("/quick", isPopup)));
    EXPECT_EQ(host->spinner, order.running());
    finish(order);
    EXPECT_FALSE(host->spinner);
}
