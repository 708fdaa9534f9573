#include "engine/media/trust.h"
#include "engine/ui/test_hand.h"
#include "host/host_test.h"
#include "host/web_page/web_page_control.h"

// What pages ask of the app, and where the user lands.
TEST_F(HostTest, WebPages) {
    trustForMedia(folder + "/identity/certificate.pem");
    struct Case {
        std::string page, from, back;
        bool staysLoggedIn = true;
        int status = 200;
    };
    for (const Case& one : std::vector<Case>{
             {"<script>location.href = 'app://action?key=000'</script>", "HomePage3D", "HomePage3D"},
             {"<script>location.href = 'app://action?key=401'</script>", "", "HomePage", false},
             {"<script>location.href = 'app://other?key=000'; close()</script>", "", "SpecialTeam"},
             {"an error page", "", "SpecialTeam", true, 500},
             {"", "", "SpecialTeam"},  // no such server
         }) {
        SCOPED_TRACE(one.page);
        server.setFaults({{"/page", ServerFault::error, 0, one.status, -1, one.page}});
        GameStatic::WebPageUrl =
            one.page.empty() ? "https://127.0.0.1:60999/page" : server.address() + "/page";
        GameStatic::PackageName = one.from;
        GameStatic::IsPortrait = GameStatic::IsLogin = true;
        setOrientation(Orientation::landscape);
        loadScene("WebPage");
        runSeconds(0.5);
        EXPECT_EQ(orientation(), Orientation::portrait);
        runSeconds(0.6);
        waitFor([&] { return !wanted.empty(); });
        EXPECT_EQ(std::exchange(wanted, ""), one.back);
        EXPECT_EQ(orientation(), Orientation::landscape);
        EXPECT_EQ(GameStatic::IsLogin, one.staysLoggedIn);
    }
}

// It is reached by a link, under the server's other name.
TEST_F(HostTest, APageOfAnotherSiteEndsNoSession) {
    trustForMedia(folder + "/identity/certificate.pem");
    const std::string elsewhere = "https://localhost" + server.address().substr(server.address().rfind(':'));
    server.setFaults({{"/page", ServerFault::error, 0, 200, -1,
                       "<script>location.href = '" + elsewhere + "/other'</script>"},
                      {"/other", ServerFault::error, 0, 200, -1,
                       "<script>location.href = 'app://action?key=401'</script>"}});
    GameStatic::WebPageUrl = server.address() + "/page";
    GameStatic::IsLogin = true;
    loadScene("WebPage");
    auto asked = [&] { return server.reports("/other").size(); };
    waitFor([&] { return asked() > 0; });
    for (int i = 0; i < 100; i++)
        runFrame(0.01, false), std::this_thread::sleep_for(std::chrono::milliseconds(10));
    EXPECT_TRUE(GameStatic::IsLogin);
    EXPECT_EQ(wanted, "");
    EXPECT_TRUE(findControl("BtnBack")) << "it may have no way back of its own";
}

// Whoever logs in next on this device must not find it.
TEST_F(HostTest, WhatAWebPageStoredGoesWithIt) {
    trustForMedia(folder + "/identity/certificate.pem");
    server.setFaults({{"/page", ServerFault::error, 0, 200, -1,
                       "<script>const found = localStorage.name; localStorage.name = 'Tim';"
                       "fetch('/found?name=' + found)</script>"}});
    GameStatic::WebPageUrl = server.address() + "/page";
    for (size_t visit = 1; visit <= 2; visit++) {
        loadScene("WebPage");
        waitFor([&] { return server.reports("/found").size() == visit; });
        EXPECT_EQ(server.reports("/found").back().body["name"], "undefined");
    }
}

TEST_F(HostTest, AWebPageThatIsStillOnItsWayCanBeLeft) {
    trustForMedia(folder + "/identity/certificate.pem");
    server.setFaults({{"/page", ServerFault::silent}});
    GameStatic::WebPageUrl = server.address() + "/page";
    loadScene("WebPage");
    runSeconds(1);
    Ref<Control> back = findControl("BtnBack");
    ASSERT_TRUE(back);
    input.feed(FingerDown{0, fingerPlace(*back)}, FingerUp{0, fingerPlace(*back)});
    runSeconds(0.1);
    EXPECT_EQ(wanted, "SpecialTeam");
}
