/*
 * Walks through the service page and the scenes it leads to: the contact form, the reminder, the
 * videos and the gallery of cases. The fixture logs in and opens the page, and the tests press
 * captions, let virtual time pass and compare what the server was asked with what is shown.
 * Several give the server one bad answer first, to see that the old view stays and that the next
 * try asks again. The parameterised test does the same for sending the form.
 */
#include "core/state/local_prefs.h"
#include "host/hu_mode_bgm.h"
#include "shell/home/service/classic_case.h"
#include "shell/home/service/service_videos.h"
#include "shell/home/service/special_team.h"
#include "shell/test_faults.h"

namespace home::service {

class ServiceTest : public ShellTest {
protected:
    ServiceTest() {
        logIn();
        press("服务");
    }
    // Opens the scene anew and pins the delay from both sides: no form after 7 seconds, but one
    // after 8.2, unless it was put off or sent. The early check is an expectation of its own.
    bool formComes() {
        open("SpecialTeam");
        pass(7);
        EXPECT_FALSE(findOne<ZovFromSubmitInfo>());
        pass(1.2);
        return bool(findOne<ZovFromSubmitInfo>());
    }
    void answerWithCases(int count) {
        nlohmann::json answer = {{"code", 200}, {"data", nlohmann::json::array()}};
        for (int i = 0; i < count; i++)
            answer["data"].push_back({{"name", "孩子" + std::to_string(i)}, {"age", "5"}, {"img", "none"}});
        // The kind is error, but status 200 and the given body make it a well-formed answer. It
        // serves a single request.
        server.setFaults({{HttpsConfig::ClassicCase, ServerFault::error, 0, 200, 1, answer.dump()}});
    }
};

TEST_F(ServiceTest, TheFormComesUntilItIsPutOffOrSent) {
    EXPECT_TRUE(formComes());
    EXPECT_TRUE(formComes());
    press("今天不再提醒");
    EXPECT_FALSE(formComes());
    moveVirtualClock(24 * 3600);
    EXPECT_TRUE(formComes());
    // The key carries the date, so the mark of the day before has to be removed or one would pile
    // up for every day.
    EXPECT_FALSE(LocalPrefs::HasKey("zov20240601"));

    press("提交");
    EXPECT_TRUE(canRead("检测您没有输入手机号码！"));
    write("Phone", "13900000000");
    write("Age", "6");
    press("提交");
    // The phone typed into the form and the one of the login are sent side by side, and an empty
    // field goes along as an empty text.
    EXPECT_EQ(
        sent(HttpsConfig::FromSubmitInfo).at(0).dump(),
        R"({"age":"6","phone":"13900000000","registerPhone":"13800000000","source":"星瞳乐园","wx":""})");
    EXPECT_FALSE(formComes());
}

TEST_F(ServiceTest, GuestsWatchButAreNeitherAskedNorReminded) {
    press("训练提醒");
    EXPECT_TRUE(findOne<ZOVTrainreminder>()->Code->SuccessObj->active());
    // Ends the login while the service page is in use, so the rest runs as a guest.
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    settle();
    EXPECT_FALSE(formComes());
    press("训练提醒");
    EXPECT_TRUE(canRead("需要登录账号才能查看消息提醒呦！"));
    // Still the one request from before: the guest's press fetched no code.
    EXPECT_EQ(sent(HttpsConfig::GetGzhQrcodeUrl).size(), 1u);
    press("视频宝典");
    EXPECT_FALSE(findAll<STBookItem>().empty());
}

TEST_F(ServiceTest, AsksForACategoryOnlyWhenAnotherIsShown) {
    const ServerFault refusal{HttpsConfig::VideoTreasury, ServerFault::error, 0, 200, 1, R"({"code":500})"};
    server.setFaults({refusal});
    // The first opening is refused, the second asks again and gets its list, and the third has
    // nothing to ask.
    for (int opening = 0; opening < 3; opening++) {
        press("视频宝典");
        press("BtnClose");
    }
    press("视频宝典");
    press("护眼知识");
    server.setFaults({refusal});
    press("好习惯");
    EXPECT_TRUE(findOne<STVideoBook>()->DefaultToggle->checked) << "its list is still shown";
    press("好习惯");
    press("BtnClose");
    press("视频宝典");
    std::string asked;
    for (auto& body : sent(HttpsConfig::VideoTreasury))
        asked += body["videoCategory"].get<std::string>() + " ";
    // Knowledge is asked twice because of the refusal, and so is habits. The last one comes from
    // opening the panel again, which starts with knowledge while habits was shown.
    EXPECT_EQ(asked, "knowledge knowledge habits habits knowledge ");
}

TEST_F(ServiceTest, TheMusicRestsDuringAFilm) {
    SoundSource& music = *HUModeBgm::Instance->audioLoader->AudioSource;
    music.play(findSound("music/home"));
    press("怎样训练");
    EXPECT_FALSE(server.reports("/VistaCoachPlus/VideoPlayer/ComeZOV/HowToTrain.mp4").empty());
    EXPECT_FALSE(music.playing());
    HostTest::press(Key::escape);
    EXPECT_TRUE(music.playing());
}

TEST_F(ServiceTest, GoesBackToTheCoursesOnce) {
    GameStatic::PackageName = "Overlay";
    open("SpecialTeam");
    EXPECT_FALSE(findControl("BtnHome"));
    press("BtnBack");
    EXPECT_EQ(sceneName(), "Overlay");
    // A name left over from an earlier course must not draw the user there once the home page has
    // been opened.
    GameStatic::PackageName = "Enlightenment";  // a course of long ago
    open("HomePage");
    press("服务");
    press("BtnHome");
    EXPECT_EQ(sceneName(), "HomePage");

    GameStatic::PackageName = "Overlay";
    open("SpecialTeam");
    findOne<SpecialTeamView>()->BtnDataDashboardUrl("/dashboard");
    EXPECT_EQ(GameStatic::PackageName, "") << "a web page leads back to the service page";
    settle();
    // The way back to the course has to outlast the web page, although the name was emptied for
    // it.
    open("SpecialTeam");
    press("BtnBack");
    EXPECT_EQ(sceneName(), "Overlay");
}

TEST_F(ServiceTest, FiltersCasesUpright) {
    server.setFaults({{HttpsConfig::ClassicCase, ServerFault::error, 0, 200, 1, R"({"code":500})"}});
    press("经典案例");
    press("再试一次");
    EXPECT_EQ(orientation(), Orientation::portrait);
    EXPECT_EQ(findAll<ClassicCaseItem>().size(), 10u);
    press("筛选");
    press("形觉剥夺");
    press("9岁以上");
    press("确定");
    // The two pressed options are named 4 and 3 in their groups. The groups left alone send 0,
    // which lets everything through.
    EXPECT_EQ(
        sent(HttpsConfig::ClassicCase).back().dump(),
        R"({"age":3,"progress":0,"severity":0,"singleDoubleEyes":0,"trainTime":0,"type":2,"typesOfAmblyopia":4})");
    ASSERT_EQ(findAll<ClassicCaseItem>().size(), 1u);
    EXPECT_TRUE(canRead("11岁"));
    press("筛选");
    press("重置");
    press("确定");
    EXPECT_EQ(findAll<ClassicCaseItem>().size(), 10u);

    // The refused tab leaves amblyopia as the type shown, and this filter is one of its options.
    server.setFaults({{HttpsConfig::ClassicCase, ServerFault::error, 0, 200, 1, R"({"code":500})"}});
    press("斜视案例");
    press("筛选");
    EXPECT_TRUE(findControl("屈光不正")) << "the filters are those of the list that is still shown";
    press("BtnClose");
    press("斜视案例");
    EXPECT_EQ(findAll<ClassicCaseItem>().size(), 6u);

    press("BtnBack");
    // Longer than the tenth of a second ButBack waits before it opens the next scene.
    pass(0.2);
    settle();
    EXPECT_EQ(sceneName(), "SpecialTeam");
    EXPECT_EQ(orientation(), Orientation::landscape);

    press("经典案例");
    // The scene goes without its back button, so only destroyed can turn the screen.
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    settle();
    EXPECT_EQ(orientation(), Orientation::landscape) << "also after a login has run out";
}

TEST_F(ServiceTest, ShowsSeventyCasesAPage) {
    press("经典案例");
    // 70 and 140 are the edges: a full last page must not offer an empty one after it. No cases
    // still make one page, without cards.
    std::pair<int, std::vector<size_t>> lists[] = {{71, {70, 1}}, {70, {70}}, {140, {70, 70}}, {0, {0}}};
    for (auto& [count, expected] : lists) {
        answerWithCases(count);
        press("弱视案例");
        std::vector<size_t> pages;
        // The limit of five ends the loop if the button never goes away.
        for (bool more = true; more && pages.size() < 5;) {
            // Outlasts the slide of one second to the top; before that the list could still be
            // near its end and show the button.
            pass(1.1);
            pages.push_back(findAll<ClassicCaseItem>().size());
            EXPECT_FALSE(canRead("查看更多")) << "only near the end";
            EXPECT_EQ(canRead("第一页"), pages.size() > 1);
            // Puts the list at its lower end, where the button is due if another page follows.
            findOne<ClassicCaseList>()->Scroll->setVertical(0);
            pass(0.1);
            more = bool(findControl("查看更多"));
            if (more) press("查看更多");
        }
        EXPECT_EQ(pages, expected) << count;
        EXPECT_EQ(canRead("没有找到这样的案例"), count == 0);
    }
}

TEST_P(server_faults, KeepTheContactForm) {
    logIn();
    press("服务");
    // By now the form has come by itself, as in formComes.
    pass(8.2);
    write("Phone", phone);
    spoil(HttpsConfig::FromSubmitInfo);
    press("提交");
    // A form that failed to go out must not be marked as sent, and the typed number stays for the
    // next try.
    EXPECT_FALSE(LocalPrefs::HasKey("ZovFromSubmitInfo"));
    EXPECT_EQ(findOne<ZovFromSubmitInfo>()->InputFieldPhone->text, phone);
}

}  // namespace home::service
