/*
 * Tests the classroom screen against the test server: a course paid for and finished, refusals for
 * want of a login or stars, lists of several lengths, and faults during payment. The tests press
 * controls, then compare the scene, the texts and the requests sent. Entering a course changes
 * state of the host that outlives the test, so it has to be put back.
 */
#include "host/hot_update_controller.h"
#include "host/training/hu_coutse_train.h"
#include "shell/courses/classroom/class_room.h"
#include "shell/courses/test_course.h"
#include "shell/test_faults.h"

namespace courses::classroom {

using Reply = nlohmann::json;

class ClassRoomTest : public CourseTest {
protected:
    ClassRoomTest() { serveMadeFiles(); }
    ~ClassRoomTest() override {
        HotUpdateController::Instance->leaveCourse();
        GameStatic::RasterCNName = "";
    }
};

TEST_F(ClassRoomTest, StarsUnlockACourseThatLeadsBack) {
    GameStatic::IsMyUserStatement = true;
    logIn();
    press("任务");
    press("知心课堂");
    // A copy, because the list is replaced when the classroom opens again at the end, and the
    // course is still compared after that.
    const auto course = ClassRoomMgr::GetInstance().PetRedeemCourseResult.list.at(0);
    press("BtnDetails");
    press("图文教程");
    press("知道了");
    press("CanGet");
    EXPECT_TRUE(canRead("请确认是否训练\n本次课程需5积分"));
    press("去训练");
    ASSERT_EQ(sceneName(), course.clientName);
    EXPECT_EQ(GameStatic::RasterCNName, course.gratingName);
    // Four frames make a second, and `<=` adds one to get past the end: 60 seconds would take 241
    // frames, or 60.25 seconds.
    for (int i = 0; i <= 4 * course.trainTime; i++) runFrame(0.25, false);
    press("完成课程");
    ASSERT_EQ(sceneName(), "ClassRoom");
    // 20 stars less the price of 5.
    EXPECT_EQ(findOne<ClassRoomView>()->TextCoin->text, "15");
    EXPECT_EQ(
        sent("/appUser/taskReceive"),
        (std::vector<Reply>{{{"taskId", course.taskId}, {"ruleId", course.ruleId}, {"medalId", nullptr}}}));
    EXPECT_TRUE(sent("/appUser/saveTrainingRecordLog").empty());
}

TEST_F(ClassRoomTest, NoCourseWithoutALoginOrTheStars) {
    open("ClassRoom");
    press("NoGet");
    EXPECT_EQ(sceneName(), "LoginRegist");

    logIn();
    open("ClassRoom");
    // Taken away after the list was shown, so the row still offers the course and the refusal has
    // to come from the server.
    server.giveStars(phone, -20);
    press("CanGet");
    press("去训练");
    EXPECT_EQ(sceneName(), "ClassRoom") << "the server refused";
    EXPECT_FALSE(HUCoutseTrain::Instance->inCourse());

    pass(2);  // the server's own words go first
    open("ClassRoom");
    press("NoGet");
    EXPECT_TRUE(canRead("星星不足！\n暂时无法训练！"));
    // The one request is the refused one; the taps on "NoGet" sent none.
    EXPECT_EQ(sent("/appUser/taskReceive").size(), 1u);
}

TEST_F(ClassRoomTest, ListsOfAnyLength) {
    for (size_t count : {0, 1, 100}) {
        const Reply course = {{"cover", server.content() + "/missing.png"}};
        answerWith("/appUser/coursePark", {{"list", std::vector<Reply>(count, course)}});
        open("ClassRoom");
        EXPECT_EQ(findAll<ClassRoomItem>().size(), count);
        EXPECT_EQ(canRead("今天没有课"), count == 0);
        EXPECT_TRUE(findControl("BtnBack"));
    }
}

TEST_P(server_faults, ACourseCostsItsStarsOnce) {
    logIn();
    open("ClassRoom");
    press("CanGet");
    spoil("/appUser/taskReceive");
    press("去训练");
    EXPECT_EQ(sceneName(), "ClassRoom");
    mend();
    closePanels();
    // Some faults end the login, and then there is no second try to make.
    if (!GameStatic::IsLogin) return;
    tap("CanGet");
    press("去训练");
    EXPECT_TRUE(HUCoutseTrain::Instance->inCourse());
    // 10 would mean that the spoilt try was paid for as well.
    EXPECT_EQ(server.stars(phone), 15);
    // The destructor of ClassRoomTest doesn't run for this fixture, so the test cleans up by
    // itself.
    HotUpdateController::Instance->leaveCourse();
    GameStatic::RasterCNName = "";
}

}  // namespace courses::classroom
