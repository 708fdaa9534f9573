#include "host/training/hu_coutse_train.h"

#include "host/host_test.h"
#include "host/hot_update_controller.h"

class TimedCourseTest : public HostTest {
protected:
    TimedCourseTest() {
        logIn();
        GameStatic::Course = std::make_shared<EducationCourseConfig::Course>(EducationCourseConfig::Course{
            .gratingId = "4", .trainTime = 150, .courseId = "poem-1", .trainModuleId = "7"});
        GameStatic::PackageName = "PetPark";
    }
    ~TimedCourseTest() override {
        GameStatic::Course = nullptr;
        GameStatic::PackageName = "";
        HotUpdateController::Instance->InitGlobalConfig();
    }

    static void pass(double seconds) {
        for (; seconds > 0; seconds -= 0.25) {
            runFrame(0.25, false);
            while (http().busy()) http().pump();
        }
    }
    std::vector<int> loggedTimes() {
        std::vector<int> times;
        for (auto& log : server.reports("/appUser/saveTrainingRecordLog"))
            times.push_back(log.body.at("remainingTime"));
        return times;
    }

    Ref<HUCoutseTrain> clock = HUCoutseTrain::Instance;
};

TEST_F(TimedCourseTest, LogsEachMinuteAndOnLeavingButNeverForTheClassroom) {
    clock->OpenEnlightenment();
    setTimeScale(0);
    pass(200);
    EXPECT_EQ(loggedTimes(), (std::vector{90, 30}));
    EXPECT_TRUE(clock->EnlightenmentOverObj->on());
    EXPECT_EQ(clock->TextEnlightenmentTime->text, "00:00");
    clock->CloseEnlightenment();
    clock->CloseEnlightenment();
    pass(1);
    EXPECT_EQ(wanted, "PetPark");
    EXPECT_EQ(server.reports("/appUser/saveTrainingRecordLog").back().body,
              (nlohmann::json{
                  {"remainingTime", 0}, {"courseId", "poem-1"}, {"trainModuleId", "7"}, {"gratingId", "4"}}));

    clock->OpenClassRoom(70);
    pass(71);
    EXPECT_TRUE(clock->ClassRoomOverObj->on());
    EXPECT_FALSE(clock->EnlightenmentOverObj->on());
    clock->leave();
    pass(1);
    EXPECT_EQ(wanted, "ClassRoom");
    EXPECT_EQ(loggedTimes(), (std::vector{90, 30, 0}));
}

TEST_F(TimedCourseTest, TheEndOfTheSessionStopsItWithoutALog) {
    clock->OpenEnlightenment();
    pass(10);
    clock->askToLeave();
    HotUpdateController::Instance->leaveCourse();
    pass(200);
    EXPECT_TRUE(loggedTimes().empty());
    for (auto& child : clock->object().children()) EXPECT_FALSE(child->on()) << child->name;
}
