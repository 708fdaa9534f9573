#include <sys/resource.h>

#include <csignal>

#include "core/packages/package_request.h"
#include "core/packages/package_tool.h"
#include "core/session/login_regist_mgr.h"
#include "core/state/game_static.h"
#include "core/state/local_prefs.h"
#include "core/test_host.h"
#include "core/tools/utility_tool.h"
#include "engine/device/protected_store.h"
#include "engine/net/package_list.h"

class PackageTest : public WebTest {
protected:
    PackageTest() {
        GameStatic::UpdateMode = UpdateMode::HostMode;
        PackageTool::RemoveAllPackage();  // they know the server of the test before
        host->object().add<PackageRequest>();
        using Type = NativeSceneConfig::Type;
        NativeSceneManager::GetInstance().Configs = {
            {"点星星", "StarTap", "Stars", "StarTap.scene", "", Type::Amblyopia, true},
            {"丢了", "Lost", "Stars", "Lost.scene", "", Type::Theme, false},
            {"首页", "HomePage", "HomePage", "HomePage.scene", "sub", Type::Other, false},
        };
        publish("Stars", "Assets/Scenes/Amblyopia/StarTap.scene", "objects:\n  - Star: {}\n");
        publish("HomePage", "Assets/Scenes/Other/sub/HomePage.scene", "objects:\n  - Home: {}\n");
    }

    void publish(const std::string& package, const std::string& path, const std::string& scene) {
        std::string at =
            "/Parcelia/Android/" + UtilityTool::PlatformUtility::GetVersion() + "/" + package + "/";
        std::string hash = digestText(Digest::sha256, scene);
        std::string list = toJson(PackageList{{{path, hash, int64_t(scene.size())}}});
        serve(at + hash, scene);
        serve(at + packageVersion(list) + ".json", list);
        serve(at + "version", packageVersion(list));
    }
    void open(const std::string& scene) {
        actions = 0;
        PackageRequest::Instance->UpdatePackage(scene, {*host, [this] { actions++; }});
        waitFor([&] { return !host->loading || !host->said.empty(); });
    }
    int actions = 0;
};

TEST_F(PackageTest, OpensScenesFromTheServerAndLaterWithoutIt) {
    open("StarTap");
    EXPECT_TRUE(findObject("Star"));
    EXPECT_EQ(actions, 1);
    EXPECT_TRUE(GameStatic::IsGameBgm);
    open("HomePage");
    EXPECT_TRUE(findObject("Home"));
    EXPECT_FALSE(findObject("Star"));
    EXPECT_FALSE(GameStatic::IsGameBgm);

    http().setOffline(true);
    open("StarTap");
    EXPECT_TRUE(findObject("Star"));
    EXPECT_EQ(actions, 1);
    reloadScene();
    runFrame(0.02, false);
    EXPECT_TRUE(findObject("Star")) << "a restart finds the scene in its package";
    EXPECT_EQ(host->heard(), "");
}

TEST_F(PackageTest, SaysWhatIsWrongAndLeavesTheSceneOpen) {
    open("HomePage");
    struct Case {
        const char* scene;
        std::vector<ServerFault> faults;
        const char* said;
    };
    const char* missing = "toast 检查该版本没有此游戏\n请应用市场下载最新版本";
    std::string stars =
        "/VistaCoachPlus/Parcelia/Android/" + UtilityTool::PlatformUtility::GetVersion() + "/Stars/";
    for (const Case& one : std::vector<Case>{
             {"startap", {}, missing},
             {"StarTap",
              {{stars + "version", ServerFault::error, 0, 404}},
              "请检查设备网络连接！\n线上资源清单文件请求失败！"},
             {"StarTap",
              {{stars + digestText(Digest::sha256, "objects:\n  - Star: {}\n"), ServerFault::error, 0, 404}},
              "请检查网络或重试！\n线上服务器资源请求失败！"},
             {"Lost", {}, missing},
         }) {
        SCOPED_TRACE(one.said);
        server.setFaults(one.faults);
        open(one.scene);
        EXPECT_EQ(host->heard(), one.said);
        EXPECT_EQ(actions, 0);
        EXPECT_TRUE(findObject("Home"));
    }
    // The retry button.
    server.setFaults({});
    open("StarTap");
    PackageRequest::Instance->RestUpdatePackage();
    waitFor([&] { return !host->loading; });
    EXPECT_TRUE(findObject("Star"));
}

TEST_F(PackageTest, AFullDiskIsNoNetworkFault) {
    publish("Stars", "Assets/Scenes/Amblyopia/StarTap.scene",
            "objects:\n  - Star: {}\n#" + std::string(100'000, '*'));
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    for (rlim_t room : {10, 50'000}) {  // not for the list, then not for the scene
        rlimit full{room, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
        open("StarTap");
        setrlimit(RLIMIT_FSIZE, &before);
        EXPECT_EQ(host->heard(), "设备存储空间不足！\n请清理存储空间后重试！");
    }
    open("StarTap");
    EXPECT_TRUE(findObject("Star"));
}

TEST_F(PackageTest, RemembersTheUser) {
    useVirtualClock(0);  // secrets last for this test only
    auto& session = LoginRegistMgr::GetInstance();
    EXPECT_FALSE(session.IsMyUserInfoGameStatic());
    session.InitLoginRegist(R"({"code":200,"message":"no payload"})");
    EXPECT_FALSE(GameStatic::IsLogin);
    EXPECT_EQ(host->heard(), "");

    session.InitLoginRegist(R"({"code":200,"result":{"token":"t1","phone":"13800138000","uid":"7"}})");
    EXPECT_TRUE(GameStatic::IsLogin && GameStatic::IsMyUserStatement);
    EXPECT_EQ(LocalPrefs::GetInt("MyUserStatement"), 1);
    EXPECT_EQ(host->heard(), "device");
    settings().saveNow();
    EXPECT_EQ(readText(dataFolder() + "/settings.json").find("13800138000"), std::string::npos);

    GameStatic::IsLogin = false;
    GameStatic::User_token = session.uid = "";
    LoginRegistMgr restarted;
    EXPECT_EQ(GameStatic::User_token + session.uid, "t17");
    EXPECT_TRUE(GameStatic::IsLogin);

    host->heard();
    session.DeleteMyUserInfoGameStatic();
    session.DeleteMyUserInfoGameStatic();
    EXPECT_EQ(host->heard(), "panels cleared; course left; panels cleared; course left");
    EXPECT_FALSE(readSecret("MyUserAutomaticLogin"));

    // While it was locked, the key store could neither forget this login nor take the next one.
    for (const char* next : {"", R"({"result":{"token":"t2","phone":"13800138001","uid":"8"}})"}) {
        if (*next) session.InitLoginRegist(next);
        keepSecret("MyUserAutomaticLogin", "t1");
        keepSecret("MyUserAutomaticUid", "7");
        GameStatic::IsLogin = false;
        LoginRegistMgr unlocked;
        EXPECT_FALSE(GameStatic::IsLogin) << next;
    }
    waitFor([] { return bool(findObject("Home")); });
}
