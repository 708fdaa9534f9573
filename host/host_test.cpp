#include "host/host_test.h"

#include "core/state/local_prefs.h"
#include "core/tools/other_tool.h"
#include "core/web/pooled_http_web.h"
#include "engine/base/clock.h"
#include "host/hot_update_controller.h"
#include "host/hu_mode_bgm.h"
#include "host/overlays/hu_system_set.h"
#include "host/overlays/hu_warning_tip.h"
#include "host/overlays/set_active_request.h"
#include "host/reports/click_log.h"
#include "host/start/init_scene.h"

// What the user had set decides which scene the app begins with.
TEST_F(HostTest, Start) {
    struct Case {
        AppRunType type;
        int solid;
        std::string scene, server;
    };
    HttpsConfig::OnlineFormalUrl = "https://everybody";
    HttpsConfig::LocalFormalUrl = "https://developers";
    for (const Case& one : std::vector<Case>{
             {AppRunType::Online, 0, "HomePage", "https://everybody"},
             {AppRunType::Online, 1, "HomePage3D", "https://everybody"},
             {AppRunType::Local, 1, "HomePage3D", "https://developers"},
             {AppRunType::Inside, 1, "CourseSelection", server.address()},
             {AppRunType(7), 1, "HomePage", server.address()},
         }) {
        SCOPED_TRACE(one.scene + one.server);
        HttpsConfig::FormalUrl = server.address();
        LocalPrefs::SetInt("SoftwareLiTiSet", one.solid);
        auto start = makeObject("Start");
        start->setOn(false);
        start->add<InitScene>().AppRunType = one.type;
        start->setOn(true);
        runSeconds(5);
        EXPECT_TRUE(HUSystemSet::Instance->object().find("Startup"));
        EXPECT_EQ(wanted, "");
        runSeconds(0.2);
        EXPECT_FALSE(HUSystemSet::Instance->object().find("Startup"));
        EXPECT_EQ(std::exchange(wanted, ""), one.scene);
        EXPECT_EQ(HttpsConfig::FormalUrl, one.server);
        destroyNow(start);
    }
}

TEST_F(HostTest, BackKeyClosesPanels) {
    auto panel = [](const char* name) {
        auto made = makeObject(name);
        made->setOn(false);
        return made;
    };
    Ref<Object> first = panel("First"), second = panel("Second"), gone = panel("Gone");
    auto& stack = *SetActiveRequest::Instance;
    for (auto& one : {first, second, first, gone}) stack.OpenObject(one);
    destroyNow(gone);
    auto asked = [] {
        int count = 0;
        for (auto& child : HUSystemSet::Instance->object().children()) count += child->name == "QuitSoftware";
        return count;
    };

    GameStatic::IsSetActiveRequest = true;  // a web page is open
    press(Key::escape);
    GameStatic::IsSetActiveRequest = false;
    EXPECT_TRUE(second->on());
    press(Key::escape);
    EXPECT_FALSE(second->on());
    EXPECT_TRUE(first->on());
    press(Key::escape);
    EXPECT_FALSE(first->on());
    EXPECT_EQ(asked(), 0);
    press(Key::escape);
    press(Key::escape);
    EXPECT_EQ(asked(), 1);
}

// A full screen stays as it is when the class asks for an upright one.
TEST_F(HostTest, PanelsAreEquallyLargeAfterTheClass) {
    Object& panels = HUSystemSet::Instance->object();
    for (bool upright : {true, false}) {
        HotUpdateController::Instance->HotUpdateCanvasPortrait(upright);
        runSeconds(0.1);
        EXPECT_NEAR(panels.scale().x, 1, 1e-3f) << upright;
    }
}

TEST_F(HostTest, Toasts) {
    auto shown = [] {
        auto text = HUWarningTip::Instance->object().find("WarningTip(Clone)/TextWarningTip")->get<Text>();
        return text->active() ? text->text : "";
    };
    OtherTool::WarningTip("一");
    runSeconds(1);
    EXPECT_EQ(shown(), "一");
    OtherTool::WarningTip("二");
    runSeconds(0.7);
    EXPECT_EQ(shown(), "二");
    runSeconds(0.2);  // the first one's time is over
    EXPECT_EQ(shown(), "");
}

// Each error is sent once, and only for users who agreed.
TEST_F(HostTest, ErrorLog) {
    auto sent = [&] {
        std::string texts;
        for (const auto& report : server.reports("/logstores"))
            texts += report.body.value("Message", "?") + " ";
        return texts;
    };
    logError("早");
    GameStatic::IsMyUserStatement = true;
    GameStatic::User_phone = "13800000000";  // of somebody who has logged out
    for (const char* text : {"错", "错", "错"}) logError("{}", text);
    logWarning("小事");
    waitFor([&] { return !sent().empty(); });
    ClientLogManager::GetInstance().ClearLogData();
    logError("错");
    waitFor([&] { return sent() == "错 错 "; });
    EXPECT_EQ(server.reports("/logstores")[0].body.value("Phone", "?"), "");
}

TEST_F(HostTest, OnePanelOfAKind) {
    auto panels = [] { return HUSystemSet::Instance->object().children().size(); };
    const size_t before = panels();
    GameStatic::IsMyUserStatement = true;
    http().setOffline(true);
    logError("a mistake of the game");
    EXPECT_EQ(panels(), before) << "nobody is told that a report wasn't sent";
    for (int i = 0; i < 3; i++) PooledHttpWeb::IsNetworkReachability();
    for (int i = 0; i < 3; i++) Services::panels->OpenLoginExpired();
    EXPECT_EQ(panels(), before + 2);
}

// On a slow line the home page's music comes when the child already trains.
TEST_F(HostTest, LateMusicWaitsForTheEndOfTheCourse) {
    serve("/music.mp3", readText(contentFolder() + "/../media/VistaCoachPlus" + HttpsConfig::RestBegins));
    HUModeBgm& music = *HUModeBgm::Instance;
    const SoundSource& source = *music.audioLoader->AudioSource;
    music.PlayModelBgm(server.content() + "/music.mp3");
    HotUpdateController::Instance->ButtonEnterTraining();
    waitFor([&] { return bool(source.clip); });
    EXPECT_FALSE(source.playing());
    HotUpdateController::Instance->ButtonExitTraining();
    EXPECT_TRUE(source.playing());
}

TEST_F(HostTest, ClickLog) {
    GameStatic::IsLogin = GameStatic::IsMyUserStatement = true;
    useVirtualClock(1709618829000);  // 5 March 2024, 14:07:09
    auto button = makeObject("BtnStart");
    button->add<ButtonOnClick>().ChinaName = "开始";
    auto posts = [&] { return server.reports("/app/generalClickLog"); };
    for (int i = 0; i < 11; i++) {
        EXPECT_TRUE(posts().empty());
        button->get<ButtonOnClick>()->AddLogData();
    }
    waitFor([&] { return !posts().empty(); });
    auto clicks = posts()[0].body["clickLog"];
    EXPECT_EQ(clicks.size(), 11u);
    EXPECT_EQ(clicks[0].dump(),
              R"({"buttonName":"BtnStart","chinaName":"开始","clickTime":"2024/05/03 14:07:09"})");
    runSeconds(0.1);
}
