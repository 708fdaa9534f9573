#include "shell/courses/course_train/modes.h"
#include "shell/courses/test_course.h"

namespace courses::course_train {

using Reply = nlohmann::json;

class CourseTrainTest : public CourseTest {
protected:
    static constexpr const char *pupil = "13800000003", *themed = "13800000007";

    void showCourses(const std::vector<Reply>& list) {
        answerWith("/appUser/course", {{"course", list}});
        findOne<CMCustomizedCourse>()->askForCourses();
        settle();
    }
    static Ref<CMClassItem> carriage(int number) { return findAll<CMClassItem>().at(number); }
};

TEST_F(CourseTrainTest, ATeachersPlanIsSwappedAndTrainedInOrder) {
    enterMode(pupil, "CustomMode");
    EXPECT_TRUE(findOne<CMCustomizedCourse>()->Chetoutrue->on());
    EXPECT_EQ(shown(carriage(1)->ButtonManager), "ButtonNoStart");

    press("换课");
    auto offer = findOne<CMChangeCourseItem>();
    std::string game = offer->config.gameResourceId;
    server.setFaults(
        {{"/appUser/changeCourse", ServerFault::error, 0, 200, 1, R"({"code":500,"message":"坏了"})"}});
    press(offer->config.gameResourceName);
    EXPECT_TRUE(offer->object().on() && offer->ImageSelect->on());
    EXPECT_NE(carriage(0)->config.gameResourceId, game);
    press(offer->config.gameResourceName);
    EXPECT_FALSE(findOne<CMChangeCourse>());
    EXPECT_EQ(carriage(0)->config.gameResourceId, game);
    EXPECT_EQ(shown(carriage(0)->TagManager), "TagChange TagDescription");

    press("ButtonPlay");
    trainThrough();
    EXPECT_EQ(ModuleManager::GetInstance().BeginTrainResult.gameClientName, game);
    EXPECT_EQ(shown(carriage(0)->ButtonManager), "ButtonComplete");
    EXPECT_EQ(shown(carriage(1)->ButtonManager), "ButtonPlay");
}

TEST_F(CourseTrainTest, ThemeCoursesWaitForATheme) {
    open("ThemeModel");
    EXPECT_EQ(sent("/appUser/topicGameList").size(), 1u) << "also for a guest";
    enterMode(themed, "ThemeModel");
    EXPECT_TRUE(sent("/appUser/course").empty());
    server.setFaults(
        {{"/appUser/choose", ServerFault::error, 0, 200, 1, R"({"code":500,"message":"坏了"})"}});
    press("竹林熊猫");
    EXPECT_FALSE(findOne<CMClassItem>());
    press("竹林熊猫");
    EXPECT_FALSE(findOne<ThemeChoose>());
    press("ButtonPlay", 2);
    trainThrough();
    EXPECT_EQ(GameStatic::ThemeName, ThemeSkin::Panda);
    EXPECT_TRUE(carriage(1)->Frog->on());
    showCourses({{{"status", 1}}, {{"status", 1}}});
    EXPECT_FALSE(carriage(1)->Frog->on());
    press("ThemTitle");
    EXPECT_TRUE(findControl("竹林熊猫"));
    press("BtnBack");
    EXPECT_TRUE(findOne<CMClassItem>()) << "without another choice";
}

TEST_F(CourseTrainTest, ShowsWhateverListComes) {
    open("CustomMode");
    EXPECT_TRUE(sent("/appUser/course").empty()) << "a guest";
    enterMode(pupil, "CustomMode");
    showCourses(std::vector<Reply>(100, {{"status", 1}}));
    EXPECT_EQ(findAll<CMClassItem>().size(), 100u);
    showCourses({{{"status", 3}, {"trainLevel", 5}},
                 {{"status", 9}, {"newCourseType", 2}},
                 {{"status", 3}, {"trainLevel", 1}}});
    EXPECT_EQ(findAll<CMClassItem>().size(), 3u);
    EXPECT_EQ(shown(carriage(0)->TagManager), "");
    EXPECT_EQ(shown(carriage(1)->TagManager) + shown(carriage(1)->ButtonManager), "");
    EXPECT_FALSE(carriage(1)->ImageTime->on());
    EXPECT_EQ(shown(carriage(2)->TagManager), "TagA");
    EXPECT_TRUE(findOne<CMCustomizedCourse>()->Chetoufalse->on());
    showCourses({});
    EXPECT_TRUE(canRead("今天没有课程"));
    press("BtnHome");
    EXPECT_EQ(sceneName(), "HomePage");
    server.setFaults({{"/appUser/course"}});
    press("开始训练");
    press("关闭");
    server.setFaults({});
    press("刷新");
    EXPECT_TRUE(findControl("开始"));
}

TEST_F(CourseTrainTest, StopsAtTheNextCourse) {
    server.train(pupil, 5);
    enterMode(pupil, "CustomMode");
    pass(3);
    Ref<Control> next = findControl("ButtonPlay");
    ASSERT_TRUE(next);
    EXPECT_LT(fingerPlace(*next).x, fingerPlace(*findControl("Refresh")).x);

    server.train(pupil);
    press("Refresh");
    EXPECT_TRUE(canRead("按顺序")) << "the plan's engine stays";

    std::vector<Reply> courses(12, {{"status", 1}});
    courses[8]["status"] = 2;  // left in the middle
    answerWith("/appUser/course", {{"course", courses}});
    press("Refresh");
    pass(3);
    const float place = fingerPlace(*findControl("继续")).x;
    EXPECT_TRUE(place > 0 && place < 1920) << place;
}

}  // namespace courses::course_train
