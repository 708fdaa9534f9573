// A whole day: a new user logs in and trains five courses, and the server's record tells the same story.
#include "core/session/module_manager.h"
#include "core/tools/utility_tool.h"
#include "host/training/hu_train_preparation.h"
#include "shell/test_shell.h"

namespace courses {

namespace {
// Both in the unit that pass takes: the spacing expected between two keepTime records, and the
// rest that follows a course.
constexpr double interval = 60, restTime = 20;
}  // namespace

class training_day : public ShellTest {
protected:
    // Goes in steps of oddFrame and stops at the first one after which the text can be read, so
    // the caller knows the moment to within a step. The text may also come with the last step,
    // which is why it is looked for once more after the loop.
    static void passUntil(const std::string& text, double most) {
        for (double left = most; left > 0 && !canRead(text); left -= oddFrame) pass(oddFrame);
        ASSERT_TRUE(canRead(text)) << text;
    }
    void prepareACourse() {
        logIn();
        open("Overlay");
        press("01");
        press("StartBtn");
    }
    // Trains a course while the server refuses its records and its end, and waits until the rest
    // is over. The faults are still set on return, so each test chooses when the server answers
    // again.
    void finishACourseUnheard() {
        prepareACourse();
        press("Start");
        server.setFaults({{"/appUser/keepTime", ServerFault::error, 0, 500},
                          {"/appUser/endTrain", ServerFault::error, 0, 500}});
        passUntil("休息一下", ModuleManager::GetInstance().BeginTrainResult.courseTime + 5);
        press("关闭");
        pass(restTime + 1);
        settle();
    }
};

// The first half drives the screens and notes the length of each course; the second half goes
// through the requests that the server received and checks them against these lengths.
TEST_F(training_day, FiveCoursesInARow) {
    open("HomePage");
    press("同意并开始");
    press("开始训练");
    press("Agreed");
    write("Phone", phone);
    press("获取验证码");
    write("Code", server.smsCode(phone, 3));
    press("BtnLogin");
    // The press before the login only led to the login, so the way to the plan has to be taken
    // again.
    press("开始训练");
    ASSERT_EQ(sceneName(), "Overlay");

    std::vector<double> lengths;  // a few games get a longer course
    for (int course = 1; course <= 5; course++) {
        SCOPED_TRACE(course);
        press("01");
        press("StartBtn");  // the first that is left
        press("Start");
        ASSERT_NE(sceneName(), "Overlay");
        double begun = realTime();
        const double courseTime =
            lengths.emplace_back(ModuleManager::GetInstance().BeginTrainResult.courseTime);
        ASSERT_GE(courseTime, 300);
        // Some of the time the child plays, and one game freezes its own clock.
        input.feed(MouseMoved{{300, 300}}, MousePressed{});
        pass(4);
        input.feed(MouseReleased{});
        // With the scaled time at a standstill the course must still end when it should, which the
        // check against realTime below shows.
        if (course == 2) setTimeScale(0);
        // The scene is loaded again in the middle of the course, and neither its end nor its
        // records may shift.
        if (course == 3) UtilityTool::ScenesUtility::LoadLocalScene();
        // Each course has a score of its own, 10 to 50, so a record that carried the score of
        // another course would be noticed below.
        GameStatic::GameTrainScore = std::to_string(course * 10);
        passUntil("休息一下", courseTime + 5);
        EXPECT_NEAR(realTime() - begun, courseTime, 0.5);
        pass(restTime + 1);
        settle();
        ASSERT_EQ(sceneName(), "Overlay");
    }
    press("01");
    EXPECT_EQ(server.ask(phone, "/appUser/homeNew")["result"]["trainingStats"], 2)
        << "the relaxation is left";
    EXPECT_TRUE(findControl("完成了", 5));

    auto begins = sent("/appUser/beginTrain"), records = sent("/appUser/keepTime"),
         ends = sent("/appUser/endTrain");
    ASSERT_EQ(begins.size(), 5u);
    ASSERT_EQ(ends.size(), 5u);
    // Runs on through all five courses, since the records lie in one list in the order in which
    // they were sent.
    size_t next = 0;  // a record for each interval, the last one at the end
    for (int course = 0; course < 5; course++) {
        SCOPED_TRACE(course + 1);
        EXPECT_EQ(begins[course]["trainModelConfigCourseId"], "1-" + std::to_string(course + 1));
        // The end must repeat the whole body of the begin, not just the id of the course.
        EXPECT_EQ(ends[course], begins[course]);
        double touched = 0;
        const double courseTime = lengths[course];
        // A course of 300 gives five rounds, with 240, 180, 120, 60 and 0 expected as the time
        // that remains.
        for (int i = 0; i < courseTime / interval; i++) {
            const auto& record = records.at(next++);
            EXPECT_EQ(record["trainModelConfigCourseId"], begins[course]["trainModelConfigCourseId"]);
            EXPECT_EQ(record["gameResourceId"], begins[course]["gameResourceId"]);
            EXPECT_EQ(record["trainingDuration"], courseTime);
            EXPECT_EQ(record["score"], (course + 1) * 10);
            EXPECT_NEAR(record["remainderTrainedTime"].get<double>(), courseTime - (i + 1) * interval, 0.5);
            touched += record["touchDuration"].get<double>();
        }
        // The button was held for pass(4) in each course, which is 4000 here. Only the sum is
        // checked, so it doesn't matter how the records share it out.
        EXPECT_NEAR(touched, 4000, 200);
    }
    // Shows that no record was sent beyond those expected; too few would already have made at()
    // throw.
    EXPECT_EQ(next, records.size());
}

TEST_F(training_day, AServerThatWasAwayAtTheEndHearsOfItDuringTheRest) {
    prepareACourse();
    press("Start");
    const int before = server.stars(phone);
    // Leaves 10 of the course. The touch takes 4 of them, so the faults are set with about 6 to
    // go, and both the last record and the end fall into the time when the server is away.
    pass(ModuleManager::GetInstance().BeginTrainResult.courseTime - 10);
    input.feed(MouseMoved{{300, 300}}, MousePressed{});
    pass(4);
    input.feed(MouseReleased{});
    auto away = [](const char* path) { return ServerFault{path, ServerFault::error, 0, 500}; };
    server.setFaults({away("/appUser/keepTime"), away("/appUser/endTrain")});
    passUntil("休息一下", 10);
    // The server is back as soon as the rest has begun, so the whole rest remains for sending
    // again.
    server.setFaults({});
    press("关闭");
    pass(restTime + 1);
    settle();
    press("01");
    EXPECT_TRUE(findControl("完成了"));
    EXPECT_EQ(server.stars(phone), before + 5) << "its last record came, too";
}

// Unlike in the test before, the server is away for the whole rest, and the list is opened right
// after it is back.
TEST_F(training_day, AListOfCoursesKnowsOfAnEndThatTheServerMissed) {
    finishACourseUnheard();
    server.setFaults({});
    press("01");
    EXPECT_TRUE(findControl("完成了"));
}

TEST_F(training_day, NobodyIsLedBackToACourseThatIsOver) {
    finishACourseUnheard();
    // The list is opened while the faults are still set; they go only before the next course is
    // prepared, so the last begin has to name the second course and not the first.
    press("01");
    server.setFaults({});
    press("StartBtn");  // of the next one
    press("Start");
    EXPECT_EQ(sent("/appUser/beginTrain").back()["trainModelConfigCourseId"], "1-2");
}

TEST_F(training_day, AnotherTryLeavesNoPanelOfAnOlderFailure) {
    prepareACourse();
    press("等一下");
    // Two failures come before a single press, which must leave neither of their panels.
    for (int failure = 0; failure < 2; failure++) Services::panels->OpenDataHttpFail();
    press("再试一次");
    settle();
    EXPECT_FALSE(canRead("网络不太好"));
    EXPECT_TRUE(findControl("01"));
}

TEST_F(training_day, ThePreparationsVoiceEndsWithItsPanel) {
    prepareACourse();
    auto preparation = findOne<HUTrainPreparation>();
    auto say = [&] {
        return preparation->voice->LoadAudio(
            "", "file://" + contentFolder() + "/../media/VistaCoachPlus" + HttpsConfig::RestBegins);
    };
    // Loaded once with the panel open, to prove that this sound does play; without that, silence
    // at the end would prove nothing.
    finish(say());
    ASSERT_TRUE(preparation->voice->AudioSource->playing());
    // This load is begun before the panel closes and finished after it, so a sound that arrives
    // late must not start to play.
    Task<> onItsWay = say();
    preparation->ButtonCloseObj();
    finish(onItsWay);
    EXPECT_FALSE(preparation->voice->AudioSource->playing());
}

// The same failure is brought about twice: on the plan, where the scene must stay, and after a
// game has been started, where the button must lead to the home page.
TEST_F(training_day, BackFromAFailedUpdateLeadsHomeFromAGameAndNowhereElse) {
    auto failAndGoBack = [&] {
        Services::loading->ShowMessage("请检查网络或重试！", "");
        runSeconds(0.5);
        press("ButtonBack");
    };
    prepareACourse();
    failAndGoBack();
    EXPECT_EQ(sceneName(), "Overlay");
    press("Start");
    std::erase_if(NativeSceneManager::GetInstance().Configs,
                  [](auto& one) { return one.SceneName == "Overlay"; });
    press("Clock");
    press("离开课程");
    UtilityTool::ScenesUtility::LoadLocalScene();
    failAndGoBack();
    EXPECT_EQ(sceneName(), "HomePage");
}

}  // namespace courses
