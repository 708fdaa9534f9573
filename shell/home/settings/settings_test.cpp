#include "core/state/local_prefs.h"
#include "core/tools/utility_tool.h"
#include "engine/device/app.h"
#include "host/hu_mode_bgm.h"
#include "shell/courses/hyperopia_drill/qh_tool.h"
#include "shell/home/settings/mine_account.h"
#include "shell/home/settings/mine_software_set.h"
#include "shell/test_faults.h"

namespace home::settings {

class SettingsTest : public ShellTest {
protected:
    SettingsTest() {
        logIn();
        press("设置");
    }
    nlohmann::json homeAnswer() { return server.ask(phone, HttpsConfig::HomePage)["result"]; }
    static bool muted() { return HUModeBgm::Instance->audioLoader->AudioSource->mute; }
    static std::string chosenTracks() {
        std::string names;
        for (auto& item : findAll<MineMusicItem>())
            if (item->ToggleMusic->checked) names += item->TextName->text;
        return names;
    }
};

TEST_F(SettingsTest, EachChoiceIsSentAloneAndKept) {
    press("修改昵称");
    press("保存");
    EXPECT_TRUE(canRead("检测昵称为空！"));
    press("Random");
    std::string name = findOne<MineSoftwareSet>()->InputFieldName->text;
    ASSERT_FALSE(name.empty());
    EXPECT_EQ(sent(HttpsConfig::UpdateUserInfoNew).size(), 1u) << "only the first one, which reads";
    press("保存");

    press("修改头像");
    press("HeadItem(Clone)", 2);
    press("BtnClose");
    press("修改头像");
    press("就用它");
    EXPECT_TRUE(homeAnswer()["userAvatar"].get<std::string>().ends_with("AvatarFox.png"))
        << "what was marked and never sent is forgotten";
    press("修改头像");
    press("HeadItem(Clone)", 4);
    press("就用它");

    press("选择音乐");
    press("小河流水");
    press("选择音乐");
    EXPECT_EQ(chosenTracks(), "小河流水");
    HostTest::press(Key::escape);
    press("Music");
    EXPECT_TRUE(muted());

    for (auto& body : sent(HttpsConfig::UpdateUserInfoNew))
        EXPECT_GE(std::ranges::count_if(body, [](auto& field) { return field.is_null(); }), 3) << body;
    server.restart();
    nlohmann::json home = homeAnswer();
    EXPECT_EQ(home["nickName"], name);
    EXPECT_TRUE(home["userAvatar"].get<std::string>().ends_with("AvatarPanda.png"));
    EXPECT_TRUE(home["softwareMusic"].get<std::string>().ends_with("TrackRiver.mp3"));
    EXPECT_EQ(home["whetherOpenSoftwareMusic"], "0");

    press("3D 首页");
    EXPECT_EQ(sceneName(), "HomePage3D");
    EXPECT_EQ(LocalPrefs::GetInt("SoftwareLiTiSet"), 1);
    open("MineSet");
    press("平面首页");
    EXPECT_EQ(sceneName(), "HomePage");
}

TEST_F(SettingsTest, StandsOddListsAndAMissingAnswer) {
    server.setFaults({{HttpsConfig::UpdateUserInfoNew, ServerFault::error, 0, 500, 1}});
    open("MineSet");
    EXPECT_FALSE(findControl("选择音乐"));
    answerWith(HttpsConfig::UpdateUserInfoNew, {{"softMusic", {{{"name", "无声"}}}}});
    findOne<MineSoftwareSet>()->OpenPanel();
    settle();
    EXPECT_EQ(findOne<MineSoftwareSet>()->TextMusicName->text, "");
    findOne<MineSelectMusic>(true)->OpenSelectMusic();
    findOne<MineMusicItem>()->ButOnClick();
    EXPECT_TRUE(canRead("检测你未选择音乐！"));
    findOne<MinneHeadProfile>(true)->ButChangeHead();
    EXPECT_TRUE(canRead("检测你未选择头像！"));
    EXPECT_EQ(sent(HttpsConfig::UpdateUserInfoNew).size(), 3u);
}

TEST_F(SettingsTest, LeavesAMessageAndLogsOut) {
    press("举报留言");
    press("提交");
    EXPECT_TRUE(canRead("检测举报留言输入框为空！"));
    write("Message", "想要更多拼图");
    press("提交");
    EXPECT_EQ(sent(HttpsConfig::AddLeaveMessage).at(0)["leaveMessage"], "想要更多拼图");
    press("退出登录");
    press("BtnYes");
    EXPECT_TRUE(GameStatic::IsLogin);
    EXPECT_FALSE(findControl("BtnNo")) << "there is no way back in the last second";
    pass(1.1);
    settle();
    EXPECT_FALSE(GameStatic::IsLogin);
    EXPECT_EQ(sceneName(), "HomePage");
}

TEST_F(SettingsTest, WritesTheAccountOff) {
    using namespace courses::hyperopia_drill;
    QH_Tool::SetLocalPrefsData({{}});
    server.giveStars(phone, 100);
    press("注销账号");
    press("申请注销");
    EXPECT_TRUE(canRead("请阅读并同意《星瞳乐园注销协议》"));
    press("Agreed");
    press("申请注销");
    press("确认注销");
    EXPECT_TRUE(canRead("检测验证码为空！"));
    press("获取验证码");
    EXPECT_FALSE(findControl("Obtain"));
    EXPECT_TRUE(sent(HttpsConfig::SendCode).back()["phone"].is_null());
    write("Code", "12");
    press("确认注销");
    EXPECT_FALSE(findControl("知道了"));
    findOne<MineCancelAccount>()->InputFieldCode->set(server.smsCode(phone, 6));
    press("确认注销");
    EXPECT_TRUE(GameStatic::IsLogin);
    EXPECT_TRUE(QH_Tool::GetLocalPrefsData().empty());
    press("知道了");
    pass(1.1);
    EXPECT_FALSE(GameStatic::IsLogin);
    EXPECT_EQ(server.stars(phone), 20) << "the phone begins anew";
}

TEST_F(SettingsTest, ClearsDownloadsButNeverSavedGames) {
    using Folders = PathStatic::PersistentDataPath;
    deleteFile(Folders::TEXTUREFILE());
    for (auto& file :
         {Folders::TEXTUREFILE() + "/a", Folders::TEXTUREFILE() + "/below/b", Folders::VIDEOFILE() + "/c",
          Folders::PACKAGECACHE() + "/Old/d", Folders::DATAPACKET() + "/save"})
        writeFile(file, std::string(1024, 'x'));
    press("清理缓存");
    auto cache = findOne<MineClearCache>();
    EXPECT_EQ(cache->TextImage->text, "2.00 KB");
    cache->ButImage();
    cache->ButVideo();
    EXPECT_EQ(cache->TextImage->text, "1.00 KB");
    EXPECT_EQ(cache->TextVideo->text, "0 B");
    EXPECT_FALSE(findObject("Folders/Videos/Clear")->get<Button>()->usable);
    press("Clear");
    EXPECT_FALSE(appQuits());
    pass(1.1);
    EXPECT_TRUE(appQuits());
    EXPECT_FALSE(fileExists(Folders::PACKAGECACHE() + "/Old/d"));
    EXPECT_TRUE(fileExists(Folders::DATAPACKET() + "/save"));
}

TEST_F(SettingsTest, ShowsEachAgreementUnderItsOwnTitle) {
    for (const char* file : {"member", "privacy", "agreement"})
        serve(HttpsConfig::AgreementPolicy + std::string(file) + ".txt", file);
    auto panel = findOne<PolicyAgreement>(true);
    std::pair<int, const char*> cases[] = {
        {0, "服务协议member"}, {1, "隐私政策privacy"}, {7, "用户协议agreement"}, {3, "注销协议"}};
    for (auto& [index, shown] : cases) {
        panel->OpenPanel(index);
        settle();
        EXPECT_EQ(panel->TextTitle->text + panel->TextPolicyAgreement->text, shown);
    }
}

TEST_P(server_faults, ShowNoSettingAsSaved) {
    std::string toasts;
    LogHandle listening =
        logListen([&](LogLevel, const std::string& text, const std::string&) { toasts += text; });
    struct Change {
        const char *path, *button;
        std::function<void()> prepare;
    };
    const Change changes[] = {
        {HttpsConfig::UpdateUserInfoNew, "Music", [] {}},
        {HttpsConfig::UpdateUserInfoNew, "保存", [&] { press("修改昵称"), press("Random"); }},
        {HttpsConfig::AddLeaveMessage, "提交", [&] { press("举报留言"), write("Message", "你好"); }},
        {HttpsConfig::UserWriteOff, "确认注销", [&] {
             for (const char* step : {"注销账号", "Agreed", "申请注销", "获取验证码"}) press(step);
             write("Code", server.smsCode(phone, 6));
         }}};
    for (auto& [path, button, prepare] : changes) {
        SCOPED_TRACE(path);
        mend();
        server.ask(phone, HttpsConfig::UpdateUserInfoNew, {{"whetherOpenSoftwareMusic", "1"}});
        logIn();
        press("设置");
        prepare();
        spoil(path);
        press(button);
        EXPECT_FALSE(HUModeBgm::Instance->audioLoader->AudioSource->mute);
        for (const char* success : {"昵称修改成", "感谢您的"}) EXPECT_EQ(toasts.find(success), toasts.npos);
        EXPECT_FALSE(canRead("正在审核"));
        closePanels();
        EXPECT_FALSE(reachable().empty());
    }
}

}  // namespace home::settings
