#include "shell/courses/catalogue/class_view.h"
#include "shell/courses/catalogue/fully_open.h"
#include "shell/courses/catalogue/module_view.h"
#include "shell/courses/test_course.h"

namespace courses::catalogue {

using Reply = nlohmann::json;

class CatalogueTest : public CourseTest {
protected:
    static constexpr const char* child = "13800000002";

    void enter() {
        server.ask(child, "/appUser/choose/TopicGame", {{"id", "0"}});
        enterMode(child, "FullyOpenMode");
    }
    void showModules(const std::vector<std::pair<bool, int>>& states) {
        Reply list = Reply::array();
        for (auto [trainable, status] : states)
            list.push_back({{"moduleId", std::to_string(list.size())},
                            {"whetherItCanBeTrained", trainable},
                            {"moduleStatus", status},
                            {"detailedImg", server.content() + "/missing.png"}});
        answerWith("/appUser/module", {{"module", list}});
        open("FullyOpenMode");
    }
    void showCourses(const Reply& course, int count) {
        if (findOne<FullOpenClass>()) press("BtnBack");
        answerWith("/appUser/course",
                   {{"course", std::vector<Reply>(count, course)}, {"difficulty0Count", count}});
        press("去训练");
    }
};

TEST_F(CatalogueTest, FromTheHomePageThroughACourse) {
    enterMode(child, "FullyOpenMode");
    HostTest::press(Key::escape);
    settle();
    ASSERT_EQ(sceneName(), "HomePage") << "who doesn't choose a first theme leaves";
    press("开始训练");
    press("小哪吒");
    EXPECT_TRUE(canRead("主题皮肤配置成功，快来训练吧！"));
    press("精细目力训练");
    press("去训练");
    press("适中");
    press("ButtonPlay");
    trainThrough();
    EXPECT_EQ(GameStatic::GameTrainDifficulty, 1);
    EXPECT_EQ(GameStatic::ThemeName, ThemeSkin::Nezha);
    EXPECT_EQ(sent("/appUser/endTrain").at(0)["trainModelConfigCourseId"], "");
    EXPECT_EQ(findOne<FullIntroduce>()->config.moduleName, "精细目力训练");
    EXPECT_EQ(findOne<FullIntroduce>()->TextYiCoursesNumber->text, "1");
    EXPECT_EQ(server.stars(child), 25);
}

TEST_F(CatalogueTest, BeginsWhereThereIsSomethingToTrain) {
    open("FullyOpenMode");
    EXPECT_TRUE(sent("/appUser/module").empty()) << "a guest";
    logIn(child);
    struct Case {
        std::vector<std::pair<bool, int>> modules;
        const char *chosen, *state, *toast;
    };
    for (const Case& one : std::vector<Case>{
             {{{true, 2}, {true, 1}, {true, 0}}, "2", "UnderWay", ""},
             {{{false, 0}, {true, 1}}, "1", "UnFinished", ""},
             {{{true, 2}, {false, 1}}, "0", "Completed", "该模块你已经训练完成喽！"},
             {{{false, 0}}, "0", "Recommend", "该模块不推荐训练喽！"},
         }) {
        showModules(one.modules);
        auto introduce = findOne<FullIntroduce>();
        EXPECT_EQ(introduce->config.moduleId, one.chosen);
        EXPECT_EQ(shown(introduce->TypeState), one.state);
        if (!*one.toast) continue;
        introduce->ButtonOnClick();
        EXPECT_TRUE(canRead(one.toast));
    }
    EXPECT_EQ(findOne<FullIntroduce>()->TextWeiCoursesNumber->text, "--");
    EXPECT_TRUE(sent("/appUser/course").empty());
    showModules({});
    EXPECT_FALSE(findOne<FullIntroduce>());
    EXPECT_TRUE(findControl("BtnHome"));
}

TEST_F(CatalogueTest, IsOfTodayInTheMorningToo) {
    enter();
    const size_t before = sent("/appUser/module").size();
    moveVirtualClock(24 * 3600);
    pass(1.1);
    settle();
    EXPECT_EQ(sent("/appUser/module").size(), before + 1);
    EXPECT_TRUE(findOne<FullIntroduce>());
}

TEST_F(CatalogueTest, ThirtyCoursesToAPage) {
    enter();
    const Reply course = {{"cover", server.content() + "/missing.png"}};
    auto items = [] { return findAll<FullClassItem>().size(); };
    showCourses(course, 30);
    EXPECT_EQ(items(), 30u);
    EXPECT_FALSE(findOne<FullClassPage>());
    EXPECT_FALSE(findOne<FullClassTop>()->ImageTitle->on()) << "there is one difficulty";
    showCourses(course, 31);
    pass(1.1);
    findOne<FullOpenClass>()->Scroll->setVertical(0);
    pass(0.1);
    press("Next");
    EXPECT_TRUE(canRead("当前2/2页，共31节"));
    EXPECT_EQ(items(), 1u);
    EXPECT_FALSE(findOne<FullClassPage>()->NextPageBut->usable);
    showCourses(course, 0);
    EXPECT_TRUE(canRead("这里还没有课程"));
}

TEST_F(CatalogueTest, ACourseShowsHowItStands) {
    enter();
    struct Case {
        int status, grade, type;
        const char *button, *tag, *time;
    };
    for (const Case& one : std::vector<Case>{{2, 0, 1, "ButtonContinue", "TagDescription", "01:09"},
                                             {3, 4, 1, "ButtonComplete", "TagD", ""},
                                             {3, 0, 1, "ButtonComplete", "TagA", ""},
                                             {1, 0, 2, "ButtonPlay", "", ""},
                                             {9, 0, 1, "ButtonNoStart", "TagDescription", "01:09"}}) {
        showCourses({{"status", one.status},
                     {"trainLevel", one.grade},
                     {"newCourseType", one.type},
                     {"timeRemaining", 69}},
                    1);
        auto item = findOne<FullClassItem>();
        EXPECT_EQ(shown(item->ButtonManager), one.button);
        EXPECT_EQ(shown(item->TagManager), one.tag);
        EXPECT_EQ(item->TextTime->text, one.time);
    }
    showCourses({{"status", 1}}, 1);
    press("ButtonPlay");
    EXPECT_TRUE(canRead("课程已上锁"));
    showCourses({{"status", 1}, {"whetherItCanBeTrained", true}, {"id", "own"}, {"gameResourceId", "other"}},
                1);
    press("ButtonPlay");
    ASSERT_EQ(sent("/appUser/checkCurrent").size(), 1u);
    EXPECT_EQ(sent("/appUser/checkCurrent")[0]["gameResourceId"], "own");
}

TEST_F(CatalogueTest, TheMarkedDifficultyIsThatOfTheList) {
    enter();
    auto marked = [] { return findOne<ToggleGroup>()->checked()->object().name; };
    press("去训练");
    server.setFaults(
        {{"/appUser/course", ServerFault::error, 0, 200, 1, R"({"code":500,"message":"坏了"})"}});
    press("容易");
    EXPECT_EQ(marked(), "Mixed");
    press("容易");
    EXPECT_EQ(marked(), "Easy");
    EXPECT_TRUE(findOne<FullClassItem>()->config.id.ends_with("@1"));
    press("容易");
    EXPECT_EQ(sent("/appUser/course").size(), 3u);

    HostTest::press(Key::escape);
    press("脱抑制训练");
    press("去训练");
    EXPECT_EQ(marked(), "Mixed");
    EXPECT_TRUE(findOne<FullClassItem>()->config.id.ends_with("@0"));
}

}  // namespace courses::catalogue
