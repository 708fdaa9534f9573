#include "core/state/local_prefs.h"
#include "host/hot_update_controller.h"
#include "host/training/hu_coutse_train.h"
#include "host/training/hu_game_bgm_set.h"
#include "shell/courses/test_course.h"
#include "shell/courses/vr_hall/choice.h"
#include "shell/courses/vr_hall/vr_experience.h"
#include "shell/test_faults.h"

namespace courses::vr_hall {

using namespace VRExperienceConfig;
using Reply = nlohmann::json;

class VrHallTest : public CourseTest {
protected:
    VrHallTest() {
        serveMadeFiles();
        GameStatic::IsMyUserStatement = true;
        logIn();
        input.feed(PadPlugged{true});
    }
    ~VrHallTest() override {
        HotUpdateController::Instance->leaveCourse();
        GameStatic::VRCameraModel = 0;
        GameStatic::RasterCNName = "";
        input.feed(PadPlugged{false});
        runFrame(0, false);
    }

    // With a made-up list in place of the server's own.
    void enter(const Reply& list) {
        LocalPrefs::SetInt(eyeKey, 0);
        open("Experience");
        answerWith("/appUser/vrCourseList", list);
        press("进入体验馆");
    }
    Reply course(int number, int status = 1) {
        return {{"courseId", std::to_string(number)}, {"name", formatText("第{0}课", number)},
                {"sceneName", "MazeEaterVR"},         {"coverImg", server.content() + "/missing.png"},
                {"lockFlagStatus", status},           {"trainTime", 3}};
    }
    Reply day(int chosen, int started) {
        Reply all = Reply::array();
        for (int i = 0; i < 8; i++) all.push_back(course(i, i < started ? 2 : i < chosen ? 0 : 1));
        return {{"moduleList",
                 {{{"moduleName", "全部"}, {"courseList", all}},
                  {{"moduleName", "一节"}, {"courseList", {all[2]}}}}},
                {"selectCourseList", Reply(all.begin(), all.begin() + chosen)},
                {"index", started}};
    }
    // The server takes whatever is posted.
    void acceptAll() {
        server.setFaults({{"/appUser/vrOperator", ServerFault::error, 0, 200, -1, R"({"code":200})"}});
    }

    void passUntil(const std::string& text) {
        for (int i = 0; i < 200 && !canRead(text); i++) pass(0.2);
        ASSERT_TRUE(canRead(text)) << text;
    }
    void passCountdown() {
        for (int i = 0; i < 200 && !HUCoutseTrain::Instance->inPlaylist(); i++) pass(0.2);
        settle();
    }
    static VRCourseResult& held() { return VRExperienceMgr::GetInstance().vrcourseResult; }
    static std::string chosenIds() {
        std::string ids;
        for (auto& one : held().selectCourseList) ids += one.courseId;
        return ids;
    }
    static Ref<VRExperienceCourseItem> card(int number) {
        return findObject("Cards")->child(number).get<VRExperienceCourseItem>();
    }
    std::vector<int> postedNumbers() {
        std::vector<int> numbers;
        for (auto& body : sent("/appUser/vrOperator")) numbers.push_back(body.at("index"));
        return numbers;
    }
};

TEST_F(VrHallTest, FromTheHomePageThroughFiveCourses) {
    press("Headset");
    press("确定");
    EXPECT_TRUE(canRead("您还没有选择眼睛配置！"));
    press("Cancel");
    press("进入体验馆");
    EXPECT_TRUE(canRead("无法进入体验馆呦！"));
    press("右眼");
    press("确定");
    press("进入体验馆");
    press("随机");
    EXPECT_EQ(held().selectCourseList.size(), 5u);
    press("重置");
    findOne<Dropdown>()->set(int(held().moduleList.size()) - 1);  // the short ones
    for (int i = 0; i < coursesADay; i++) press("BtnSelect");
    const auto courses = held().selectCourseList;
    ASSERT_EQ(courses.size(), 5u);
    press("BtnPlay");
    passCountdown();
    for (const VRCourseList& one : courses) {
        ASSERT_EQ(sceneName(), one.sceneName);
        EXPECT_EQ(GameStatic::VRCameraModel, 2);
        EXPECT_EQ(GameStatic::InputModel, InputModel::Gamepad);
        EXPECT_EQ(GameStatic::RasterCNName, one.rasterCNName);
        setTimeScale(0);  // as a game that is over may
        for (int i = 0; i < 4 * (one.trainTime + 1); i++) runFrame(0.25, false);
        const bool last = &one == &courses.back();
        passUntil(last ? "返回(0)" : "好的(0)");
        pass(1.1);
        settle();
    }
    EXPECT_EQ(sceneName(), "Experience");
    EXPECT_EQ(GameStatic::InputModel, InputModel::Keyboard);
    EXPECT_EQ(postedNumbers(), (std::vector{0, 0, 1, 1, 2, 3, 4, 5}));
    EXPECT_EQ(sent("/appUser/vrOperator").back(), (Reply{{"type", 2}, {"gameIds", nullptr}, {"index", 5}}));

    press("进入体验馆");
    for (auto [button, toast] :
         {std::pair("BtnPlay", "再来训练吧"), {"随机", "再来随机选择吧"}, {"重置", "再来重置选择吧"}}) {
        press(button);
        EXPECT_TRUE(canRead(toast)) << toast;
    }
    EXPECT_EQ(postedNumbers().size(), 8u);
}

TEST_F(VrHallTest, TheChoiceHoldsInEveryGroup) {
    enter(day(2, 1));
    auto slots = findOne<VRExperienceSelectView>()->BottomSlots;
    EXPECT_EQ(
        shown(slots[0]->BottomBGGroup) + shown(slots[1]->BottomBGGroup) + shown(slots[2]->BottomBGGroup),
        "DoneSelectedUnSelect");
    EXPECT_EQ(shown(slots[0]->ButtonManager), "Done") << "what was played stays";
    EXPECT_TRUE(slots[2]->NumText->object().on());
    EXPECT_FALSE(card(2)->BtnIntro->on());

    press("BtnSelect");
    press("BtnSelect");
    press("BtnPlay");
    EXPECT_TRUE(canRead("你没有选择课程"));
    press("BtnSelect");
    card(5)->OnSelectedChanged(true);
    EXPECT_TRUE(canRead("最多只能选择5个课程呦！"));
    card(3)->OnSelectedChanged(true);
    EXPECT_TRUE(canRead("课程 第3课 已经被选择了"));
    EXPECT_EQ(chosenIds(), "01234");

    findOne<Dropdown>()->set(1);
    EXPECT_EQ(shown(card(0)->ButtonManager), "BtnCancelSelect");
    slots[2]->OnSelectedChanged(false);
    EXPECT_EQ(chosenIds(), "0134") << "though all five have the same game";
    EXPECT_EQ(shown(card(0)->ButtonManager), "BtnSelect");

    answerWith("/appUser/vrCourseList", {{"moduleList", Reply::array()}});
    VRExperienceCtr::Instance->PostVRCourseList();
    settle();
    EXPECT_EQ(chosenIds(), "0134");
    Reply many = course(0);
    many["coverImg"] = server.content() + "/Texture/Cartoon/Cartoon-penguin.png";
    enter({{"moduleList", {{{"courseList", std::vector<Reply>(100, many)}}}}});
    EXPECT_EQ(findAll<VRExperienceCourseItem>().size(), 105u);
    enter({{"moduleList", nullptr}});
    EXPECT_TRUE(canRead("这里还没有课程"));
    EXPECT_EQ(chosenIds(), "");
}

TEST_F(VrHallTest, NothingStartsWithoutAGamepadOrAfterTheHomeButton) {
    enter(day(5, 0));
    acceptAll();
    input.feed(PadPlugged{false});
    press("BtnPlay");
    press("知道了");
    EXPECT_TRUE(postedNumbers().empty());
    input.feed(PadPlugged{true});
    press("BtnPlay");
    passUntil("11");
    press("BtnStop");
    pass(20);
    EXPECT_EQ(sceneName(), "Experience");
    EXPECT_EQ(sent("/appUser/vrOperator"),
              (std::vector<Reply>{{{"type", 2}, {"gameIds", "0,1,2,3,4"}, {"index", 1}}}));
}

TEST_F(VrHallTest, AListGoesOnWhereItStoodAndEndsWithTheSession) {
    Reply list = day(5, 2);
    list["selectCourseList"][3]["sceneName"] = "NoSuchGameVR";
    enter(list);
    acceptAll();
    press("BtnPlay");
    passCountdown();
    passUntil("好的(4)");
    press("好的");
    passUntil("好的(5)");
    EXPECT_EQ(postedNumbers(), (std::vector{3, 3})) << "a game that didn't come is not counted";
    HotUpdateController::Instance->leaveCourse();
    wanted = "";
    pass(30);
    EXPECT_EQ(wanted, "");
    EXPECT_FALSE(canRead("好的"));
}

TEST_F(VrHallTest, EachGameHasTheMusicThatItAsksFor) {
    Reply list = day(5, 0);
    list["selectCourseList"][1]["sceneName"] = "AfterimageRelaxVR";  // which wants none
    enter(list);
    acceptAll();
    press("BtnPlay");
    passCountdown();
    auto music = findOne<HUGameBgmSet>(true)->GameBgmSource;
    for (bool wanted : {true, false, true}) {
        EXPECT_EQ(music->playing(), wanted) << sceneName();
        passUntil("好的(4)");
        press("好的");
    }
    HUCoutseTrain::Instance->leave();
    settle();
    EXPECT_FALSE(music->playing());
}

TEST_F(VrHallTest, TheClockLeadsBackToTheHall) {
    enter(day(5, 0));
    acceptAll();
    press("BtnPlay");
    passCountdown();
    press("CourseClock");
    press("离开课程");
    pass(20);
    EXPECT_EQ(sceneName(), "Experience");
    EXPECT_EQ(postedNumbers(), (std::vector{1, 1}));
}

TEST_F(VrHallTest, EachChildIsAskedWhichEyeTrains) {
    logIn();
    LocalPrefs::SetInt(eyeKey, 1);
    GameStatic::User_phone.clear();  // as after a restart
    logIn();
    open("Experience");
    EXPECT_FALSE(findControl("左眼"));
    logIn("13800000001");
    open("Experience");
    EXPECT_TRUE(findControl("左眼"));
}

// It would keep the gamepad from this game and the next ones.
TEST_F(VrHallTest, AStrayTouchOfTheClockIsAnsweredByGamepadOrByTheEndOfTheCourse) {
    const auto asks = [] { return canRead("要离开吗"); };
    enter(day(5, 0));
    acceptAll();
    press("BtnPlay");
    passCountdown();
    press("CourseClock");
    EXPECT_TRUE(asks());
    input.feed(PadPressed{PadButton::south}, PadReleased{PadButton::south});
    pass(0.2);
    EXPECT_FALSE(asks());
    press("CourseClock");
    EXPECT_TRUE(asks());
    const double then = gameTime();
    pass(1);
    EXPECT_NEAR(gameTime(), then, 0.05) << "the game waits for the answer";
    passUntil("好的(4)");
    EXPECT_FALSE(asks());
}

TEST_P(server_faults, StartNoHeadsetCourse) {
    input.feed(PadPlugged{true});
    server.ask(phone, "/appUser/vrOperator", {{"type", 0}});
    for (const char* button : {"BtnPlay", "随机"}) {
        logIn();
        LocalPrefs::SetInt(eyeKey, 0);
        open("Experience");
        press("进入体验馆");
        spoil("/appUser/vrOperator");
        press(button);
        pass(25);
        EXPECT_FALSE(HUCoutseTrain::Instance->inPlaylist());
        mend();
        closePanels();
        EXPECT_TRUE(findControl("BtnPlay") || findControl("进入体验馆") || !GameStatic::IsLogin);
        EXPECT_EQ(server.ask(phone, "/appUser/vrCourseList")["result"]["index"], 0);
        server.passDays(0.002);  // until another code may be sent
    }
    input.feed(PadPlugged{false});
    runFrame(0, false);
}

}  // namespace courses::vr_hall
