// Whatever the server does to one request of a training day: the app goes on, loses nothing that it has
// stored, and works as before once the server does.
#include <set>

#include "core/state/local_prefs.h"
#include "host/training/hu_coutse_train.h"
#include "shell/courses/course_train/modes.h"
#include "shell/test_faults.h"

namespace courses {

TEST_P(server_faults, LeaveTheAppUsable) {
    // From the login into a course and out of it again.
    auto trainingDay = [&] {
        open("HomePage");
        tap("同意并开始");
        open("LoginRegist");
        tap("Agreed");
        fill("Phone", phone);
        tap("获取验证码");
        fill("Code", server.smsCode(phone, 3));
        tap("BtnLogin");
        open("Overlay");
        tap("01");
        tap("InstructionsBtn");
        tap("Close");
        tap("StartBtn");
        tap("Start");
        pass(305);  // the whole course with its uploads
        settle();
        pass(25);  // and the rest after it
    };
    LocalPrefs::SetInt("Coins", 42);
    trainingDay();
    std::set<std::string> paths;
    for (const ServerReport& report : server.reports())
        if (report.path.find("/VistaCoachPlus") == std::string::npos &&
            !report.path.starts_with("/logstores"))
            paths.insert(report.path);
    ASSERT_GE(paths.size(), 10u);

    std::string thrown;
    LogHandle listening = logListen([&](LogLevel level, const std::string& text, const std::string&) {
        if (level == LogLevel::exception) thrown += text + "\n";
    });
    for (const std::string& path : paths) {
        SCOPED_TRACE(path);
        spoil(path);
        trainingDay();
        EXPECT_EQ(thrown, "");
        EXPECT_EQ(LocalPrefs::GetInt("Coins"), 42);

        mend();
        open("HomePage");
        closePanels();
        EXPECT_TRUE(findControl("开始训练"));
    }
}

TEST_P(server_faults, AResetCardIsPaidOnceAtMost) {
    server.train(phone, 2);
    const int before = server.stars(phone);
    auto openDay = [&] {
        logIn();
        open("Overlay");
        press("01");
    };
    openDay();
    press("重练");
    spoil(HttpsConfig::ResetCardRedemption);
    press("好的");
    EXPECT_EQ(server.stars(phone), carriedOut() ? before - 10 : before);
    mend();
    tap("好的");  // whoever saw no success tries again
    const bool bought = GetParam().fault.kind != ServerFault::expired;
    EXPECT_EQ(server.stars(phone), bought ? before - 10 : before);

    if (bought) {
        tap("先不用");  // the server may only say that it was done already
    } else {
        server.passDays(0.002);  // until another code may be sent
        openDay();
    }
    EXPECT_EQ(bool(findControl("完成了", 2)), !bought);
    EXPECT_TRUE(findControl("完成了"));
}

TEST_P(server_faults, ShowNoChoiceAsMadeThatFailed) {
    struct Way {
        const char *child, *scene, *path;
        std::vector<const char*> before;
        std::function<std::string()> choice;
        std::function<bool()> shownAsMade;
    };
    const Way ways[] = {
        {phone,
         "Overlay",
         HttpsConfig::CourseCollections,
         {"01", "收藏"},
         [] { return "FavorBtn"; },
         [] { return canRead("取消收藏"); }},
        {"13800000007",
         "ThemeModel",
         HttpsConfig::TopicGame,
         {},
         [] { return "竹林熊猫"; },
         [] { return bool(findOne<course_train::CMClassItem>()); }},
        {"13800000003",
         "CustomMode",
         HttpsConfig::ChangeCourse,
         {"换课"},
         [] { return findOne<course_train::CMChangeCourseItem>()->config.gameResourceName; },
         [] { return !findOne<course_train::CMChangeCourse>(); }},
    };
    for (const Way& way : ways) {
        SCOPED_TRACE(way.path);
        logIn(way.child);
        open(way.scene);
        for (const char* step : way.before) press(step);
        const std::string choice = way.choice();
        spoil(way.path);
        press(choice);
        if (sceneName() == way.scene) EXPECT_FALSE(way.shownAsMade());
        mend();
        closePanels();
        if (sceneName() != way.scene || !GameStatic::IsLogin) continue;
        press(choice);
        EXPECT_TRUE(way.shownAsMade());
    }
}

// Nobody waits for these records, so they must not be in the way either.
TEST_P(server_faults, ALostRecordHoldsNobodyUp) {
    serveMadeFiles();
    logIn();
    open("VisionTest");
    press("BtnAffirm");
    waitFor([] { return canRead("请保持"); });
    pass(6.5);
    press("自动");
    pass(10);
    spoil(HttpsConfig::AddHyperopiaQuantitativeData);
    HostTest::press(Key::escape);
    closePanels();
    EXPECT_TRUE(LocalPrefs::HasKey("QH_HistoryData" + LoginRegistMgr::uid))
        << "the device keeps its own list";
    EXPECT_TRUE(findControl("BtnHistory") || !GameStatic::IsLogin);

    mend();
    server.passDays(0.002);  // until another code may be sent
    server.train(phone);
    logIn();
    open("PetPark");
    spoil(HttpsConfig::SaveTraiLog);
    press("小课堂");
    ASSERT_TRUE(HUCoutseTrain::Instance->inCourse());
    HUCoutseTrain::Instance->CourseTimeEnd();
    HUCoutseTrain::Instance->CloseEnlightenment();
    closePanels();
    EXPECT_FALSE(HUCoutseTrain::Instance->inCourse());
    EXPECT_TRUE(findControl("小课堂") || !GameStatic::IsLogin);
}

INSTANTIATE_TEST_SUITE_P(
    , server_faults,
    testing::Values(FaultCase{"Nothing", {"", ServerFault::silent}},
                    FaultCase{"CutConnection", {"", ServerFault::broken}},
                    FaultCase{"Status500", {"", ServerFault::error}},
                    FaultCase{"HtmlPage", {"", ServerFault::error, 0, 200}},
                    FaultCase{"WrongShape", {"", ServerFault::error, 0, 200, -1, R"(["code",200])"}},
                    FaultCase{"Code401", {"", ServerFault::expired}},
                    FaultCase{"Code9999",
                              {"", ServerFault::error, 0, 200, -1, R"({"code":9999,"message":"坏了"})"}}),
    [](auto& info) { return info.param.name; });

}  // namespace courses
