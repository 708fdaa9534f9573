// One child trains for ten days through the app's own screens, while the server is restarted again and again.
// The test keeps its own count, and plan, stars, tasks, medals and pet must agree with it.
#include <set>

#include "engine/media/trust.h"
#include "engine/media/video_player.h"
#include "shell/courses/test_course.h"

namespace courses {

namespace {
constexpr int days = 10, gamesADay = 5;
constexpr int dayOffAfter = 8;  // the first day is a Monday, so the second Tuesday is missed
constexpr int signInStars[days] = {2, 2, 3, 2, 3, 5, 0, 2, 3, 2};
constexpr int planStars = gamesADay * 5 + 2 + 5;  // games, relaxation, the finished day
constexpr double petActs = 7;                     // seconds
}  // namespace

class ten_days : public CourseTest {
protected:
    void go(const std::string& wanted) {
        press(wanted);
        pass(2);
        settle();
    }
    static std::string pageName(int day) { return (day < 10 ? "0" : "") + std::to_string(day); }
    void beginNextCourse(int day) {
        pass(1);  // the path scrolls to the day
        press(pageName(day));
        pass(1.1);  // and the page to the course
        press("StartBtn");
    }

    void trainTheDay(int day) {
        go("开始训练");
        for (int course = 1; course <= gamesADay; course++) {
            ASSERT_NO_FATAL_FAILURE(beginNextCourse(day));
            if (course == 3) server.restart();  // between the preparation and the start
            ASSERT_NO_FATAL_FAILURE(trainThrough());
            trained.push_back(ModuleManager::GetInstance().BeginTrainResult.gameClientName);
        }
        ASSERT_NO_FATAL_FAILURE(beginNextCourse(day));
        press("Start");
        ASSERT_EQ(sceneName(), "AudioVideo");
        server.restart();  // between a begin and its end
        findOne<VideoPlayer>()->ended();
        press("完成啦");
        pass(21);
        settle();
        ASSERT_EQ(sceneName(), "Overlay");
        stars += planStars;
    }

    // Twice, as an eager child does, unless the row has moved out of sight.
    void claim(const std::string& task, int pays) {
        for (int i = 0; i < 2 && findControl(task); i++) press(task);
        stars += pays;
        EXPECT_EQ(server.stars(phone), stars) << task;
    }
    void enterTasks(const std::string& stall) {
        open("HomePage");
        go("任务");
        go(stall);
    }

    void feedThePet() {
        open("HomePage");
        go("宠物");
        press("喂食");
        pass(petActs);
        collectHearts();
    }
    void collectHearts() {
        for (int i = 0; i < 5 && findControl("Heart"); i++) go("Heart");
    }

    nlohmann::json ask(const char* path, const nlohmann::json& body = nlohmann::json::object()) {
        return server.ask(phone, path, body)["result"];
    }

    int stars = 20;  // the welcome
    std::vector<std::string> trained;
};

TEST_F(ten_days, PlanStarsTasksMedalsAndPetAgreeWithWhatWasDone) {
    const char* weekdays[days] = {"一", "二", "三", "四", "五", "六", "日", "一", "三", "四"};
    serveMadeFiles();
    trustForMedia(folder + "/identity/certificate.pem");
    GameStatic::IsMyUserStatement = true;
    logIn();
    for (int day = 1; day <= days; day++) {
        SCOPED_TRACE("day " + std::to_string(day));
        open("HomePage");
        ASSERT_TRUE(GameStatic::IsLogin);
        ASSERT_NO_FATAL_FAILURE(trainTheDay(day));
        ASSERT_EQ(server.stars(phone), stars);

        open("HomePage");
        ASSERT_EQ(bool(findControl("告诉老师")), day == 7);
        if (day == 7) press("告诉老师");
        feedThePet();

        enterTasks("星星任务");
        claim(std::string("星期") + weekdays[day - 1], signInStars[day - 1]);
        press("每日训练");
        claim("完成 3 节", 2);
        press("常规任务");
        claim("本周训练 3 天", day == 3 || day == 10 ? 5 : 0);
        press("坚持");
        claim("连续训练 7 天", day == 7 ? 20 : 0);
        ASSERT_FALSE(HasFailure());

        server.restart();
        server.passDays(day == dayOffAfter ? 2 : 1);
    }

    enterTasks("荣誉勋章");
    EXPECT_TRUE(canRead("71%")) << "ten of fourteen days";
    EXPECT_TRUE(findControl("戴上它", 3) && !findControl("戴上它", 4)) << "for one, three and seven days";
    for (const char* step : {"卡通勋章", "30", "Confirm"}) go(step);
    stars -= 30;
    press("戴上它");
    server.restart();
    EXPECT_TRUE(ask("/appUser/homeNew").value("wearMedal", "").ends_with("MedalRabbit.png"));
    go("BtnBack");
    EXPECT_TRUE(canRead(std::to_string(stars)));
    EXPECT_EQ(server.stars(phone), stars);

    open("PetPark");
    pass(2);
    collectHearts();
    EXPECT_EQ(ask("/appUser/parkLevelInformation")["currentLove"], days * 4 + (days + 1) * 2)
        << "each meal, and a neighbour on each day";
    EXPECT_TRUE(canRead("Lv.3") && canRead("62/90"));

    EXPECT_EQ(ask("/appUser/training_protocols_training_list")["currentIndex"], days + 1);
    std::vector<std::string> planned;
    for (int day = 1; day <= days + 1; day++) {
        const auto courses = ask("/appUser/train_course_per_page", {{"index", day}})["trainList"];
        ASSERT_EQ(courses.size(), gamesADay + 1u);
        for (auto& course : courses) EXPECT_EQ(course["trainStatus"] == 3, day <= days) << day;
        for (int i = 0; i < gamesADay && day <= days; i++) planned.push_back(courses[i]["gameResourceId"]);
    }
    EXPECT_EQ(planned, trained);
    EXPECT_GT(std::set(trained.begin(), trained.end()).size(), trained.size() / 2) << "the days differ";
}

}  // namespace courses
