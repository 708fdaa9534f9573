#pragma once
// For tests: the real host in an empty scene, with a server of its own.
#include "core/game_static.h"
#include "core/test_host.h"
#include "engine/device/input.h"
#include "engine/world/project_files.h"

class HostTest : public WebTest {
protected:
    HostTest() {
        HttpsConfig::ComFormalUrl = HttpsConfig::OnlineFormalUrl = server.address();
        HttpsConfig::FormClientLog = server.address() + "/logstores/log/track?APIVersion=0.6.0&";
        openScene("  - HotUpdateCanvas: {use: host/host}\n");
        runFrame(0, false);
    }
    ~HostTest() override {
        GameStatic::IsLogin = GameStatic::IsMyUserStatement = false;
        GameStatic::User_phone = GameStatic::User_token = "";
    }

    static void press(Key key) {
        input.feed(KeyPressed{key}, KeyReleased{key});
        runFrame(0.01, false);
        runFrame(0.01, false);
    }

private:
    std::shared_ptr<void> files = addContentSource(std::make_shared<ProjectFiles>("."));
};
