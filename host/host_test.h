#pragma once
// For tests: the real host in an empty scene, with a server of its own.
#include "core/packages/native_scene_config.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/test_host.h"
#include "core/web/web_task_client.h"
#include "engine/base/clock.h"
#include "engine/base/folders.h"
#include "engine/device/input.h"
#include "engine/world/project_files.h"

class HostTest : public WebTest {
protected:
    HostTest() {
        useVirtualClock(1717203600000);  // or logins would be kept on this machine
        HttpsConfig::ComFormalUrl = HttpsConfig::OnlineFormalUrl = server.address();
        HttpsConfig::FormClientLog = server.address() + "/logstores/log/track?APIVersion=0.6.0&";
        openScene("  - HotUpdateCanvas: {use: host/host}\n");
        runFrame(0, false);
        NativeSceneManager::GetInstance().Configs.clear();
    }
    ~HostTest() override {
        GameStatic::IsLogin = GameStatic::IsMyUserStatement = false;
        GameStatic::User_phone = GameStatic::User_token = "";
    }

    void logIn(const std::string& phone = "13800000000") {
        auto ask = [&](const char* path, const std::string& body) {
            return finish(WebTaskClient::PostJson(
                              {.Name = "登录", .Url = server.address() + path, .ToJson = body}))
                .TextContent;
        };
        ask("/center/unlogin/sendCode", formatText(R"({"phone":"{0}","type":3})", phone));
        LoginRegistMgr::GetInstance().InitLoginRegist(
            ask("/center/unlogin/captchaLogin",
                formatText(R"({"phone":"{0}","type":3,"code":"{1}"})", phone, server.smsCode(phone, 3))));
        EXPECT_TRUE(GameStatic::IsLogin);
    }

    static void press(Key key) {
        input.feed(KeyPressed{key}, KeyReleased{key});
        runFrame(0.01, false);
        runFrame(0.01, false);
    }

    std::string wanted;  // the scene that was to open; the app has none in these tests

private:
    LogHandle listening = logListen([this](LogLevel, const std::string& text, const std::string&) {
        constexpr std::string_view unknown = "检查该版本没有此游戏:";
        if (text.starts_with(unknown)) wanted = text.substr(unknown.size());
    });
    // Inside an installed copy there is only what the app has on board.
    std::shared_ptr<void> files =
        addContentSource(std::make_shared<ProjectFiles>(installed() ? contentFolder() + "/files" : "."));
};
