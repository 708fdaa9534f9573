#include "core/packages/package_request.h"
#include "core/session/module_manager.h"
#include "core/web/web_parts.h"
#include "engine/base/random.h"
#include "engine/ui/test_hand.h"
#include "host/host_test.h"
#include "host/hot_update_controller.h"
#include "host/requests/hot_port_controller.h"
#include "host/requests/module_port_controller.h"
#include "host/training/hu_game_type_controller.h"

// Does all that a game must not do, in no order.
class BadGame : public Component {
public:
    void frame() override {
        if (randomInt(0, 4) == 0) setTimeScale(randomFloat(0, 3) * float(randomInt(0, 2)));
        if (randomInt(0, 200) == 0) holdTime(randomInt(0, 2) == 0);
        if (randomInt(0, 200) == 0) endAllTweens();
        if (randomInt(0, 200) == 0) GameStatic::GameTrainScore = "12a";
        if (randomInt(0, 500) == 0) reloadScene();
        if (randomInt(0, 50) == 0) throw std::runtime_error("a mistake of the game");
    }
    FIELDS()
};

class TrainingTest : public HostTest {
protected:
    TrainingTest() {
        setLogPrinted(LogLevel::exception);
        GameStatic::HomeModeType = TrainingModeType::Overlay;
        HotUpdateController::Instance->ResetGameTypeView();
        overlay = HUGameTypeController::Instance;
    }
    ~TrainingTest() override { HotUpdateController::Instance->InitGlobalConfig(); }

    void begin(const std::string& fields) {
        ModuleManager::GetInstance().InitBeginTrain(
            R"({"result":{"gameResourceId":"Pop","trainModelConfigCourseId":"7",)" + fields + "}}");
        overlay->OpenPlayTypePanel();
    }
    bool clockShows() { return overlay->PlayType->object().on(); }
    bool rests() { return overlay->TrainEnd->object().on(); }

    Ref<HUGameTypeController> overlay;
};

TEST_F(TrainingTest, ClockKeepsRealTime) {
    setLogPrinted(LogLevel(9));
    openScene("  - Game: {BadGame: {}}\n");
    begin(R"("courseTime":1200,"uploadInterval":5000,"difficulty":2)");
    double start = realTime();
    while (clockShows() && realTime() < start + 1300)
        runFrame(randomInt(0, 100) == 0 ? 0.25 : randomFloat(0.01f, 0.05f), false);
    EXPECT_NEAR(realTime() - start, 1200, 0.3);  // it may end amid a long frame
}

TEST_F(TrainingTest, KeepTimeRecords) {
    logIn();
    auto records = [&] { return server.reports("/appUser/keepTime"); };
    begin(R"("courseTime":300,"uploadInterval":60)");
    input.feed(MousePressed{});
    struct Case {
        double seconds;
        const char* score;
        bool fails;
        float left, touch;
        int sent;
    };
    for (const Case& one : std::vector<Case>{
             {60.1, "7", false, 240, 60'000, 7},
             {60, "12a", true, 180, 60'000, 0},
             {60, "", false, 120, 120'000, 0},  // what was lost comes with the next one
         }) {
        size_t before = records().size();
        // The server itself knows no such course.
        server.setFaults({{"/appUser/keepTime", ServerFault::error, 0, one.fails ? 500 : 200, -1,
                           one.fails ? "" : R"({"code":200})"}});
        GameStatic::GameTrainScore = one.score;
        runSeconds(one.seconds);
        waitFor([&] { return records().size() > before; });
        waitFor([] { return !http().busy(); });
        auto sent = records().back().body;
        EXPECT_EQ(records().size(), before + 1);
        EXPECT_NEAR(sent["remainderTrainedTime"], one.left, 0.5);
        EXPECT_NEAR(sent["touchDuration"], one.touch, 300);
        EXPECT_EQ(sent["score"], one.sent);
        EXPECT_EQ(sent["trainingDuration"], 300);
        EXPECT_EQ(sent["gameResourceId"], "Pop");
        EXPECT_EQ(sent["trainModelConfigCourseId"], "7");
    }
    overlay->PlayType->ButtonPause();  // nothing counts meanwhile
    runSeconds(100);
    EXPECT_EQ(records().size(), 3u);
    overlay->PlayType->PauseType->ButtonContinueTraining();
    runSeconds(130);
    // The last one tells that nothing is left.
    waitFor([&] {
        return std::ranges::any_of(records(),
                                   [](auto& one) { return one.body["remainderTrainedTime"] <= 0; });
    });

    const size_t before = records().size();
    begin(R"("courseTime":300)");  // the server names no interval
    runSeconds(5);
    waitFor([] { return !http().busy(); });
    EXPECT_LE(records().size(), before + 10);
}

// It would be a move, or press what lies in the middle of the game.
TEST_F(TrainingTest, TheSecondTapOnContinueDoesNotReachTheGame) {
    openScene("  - Game: {Canvas: {}, children: [{Field: {rect: fill, Image: {}, Button: {}}}]}\n");
    begin(R"("courseTime":300,"uploadInterval":60)");
    overlay->PlayType->ButtonPause();
    runSeconds(1);
    const Vec2 place = fingerPlace(*findControl("继续训练"));
    auto heldAfterTap = [&](double pause) {
        input.feed(FingerDown{0, place});
        runSeconds(0.05);
        const bool held = findObject("Field")->get<Button>()->held();
        input.feed(FingerUp{0, place});
        runSeconds(pause);
        return held;
    };
    EXPECT_FALSE(heldAfterTap(0.15));
    ASSERT_TRUE(clockShows());
    EXPECT_FALSE(heldAfterTap(0.6));
    EXPECT_TRUE(heldAfterTap(0));
}

TEST_F(TrainingTest, WhoeverTapsBesideTheButtonsOfAPageDoesNotPlay) {
    begin(R"("courseTime":300,"restTime":60)");
    auto tapReachesGame = [] {
        runSeconds(0.1);
        input.feed(FingerDown{0, {100, 100}}, KeyPressed{Key::space});
        runSeconds(0.05);
        const bool reaches = input.pointer.held || input.key(Key::space).held;
        input.feed(FingerUp{0, {100, 100}}, KeyReleased{Key::space});
        runSeconds(1);
        return reaches;
    };
    EXPECT_TRUE(tapReachesGame());
    overlay->PlayType->ButtonPause();
    EXPECT_FALSE(tapReachesGame());
    overlay->PlayType->PauseType->ButtonContinueTraining();
    EXPECT_TRUE(tapReachesGame());
    overlay->TrainEnd->OpenTrainEndPanel();
    EXPECT_FALSE(tapReachesGame());
}

TEST_F(TrainingTest, ALostRecordArrivesAfterTheCourseWasLeft) {
    auto records = [&] { return server.reports("/appUser/keepTime"); };
    auto answer = [&](int status) {
        server.setFaults({{"/appUser/keepTime", ServerFault::error, 0, status, -1, R"({"code":200})"}});
    };
    auto leave = [&] {
        waitFor([] { return !http().busy(); });
        overlay->PlayType->ButtonPause();
        overlay->PlayType->PauseType->ButtonExitTraining();
        waitFor([] { return !http().busy(); });
    };
    answer(500);
    begin(R"("courseTime":300,"uploadInterval":60)");
    runSeconds(130);
    leave();
    answer(200);
    const size_t before = records().size();
    for (int i = 0; i < 3; i++) runSeconds(3.5), waitFor([] { return !http().busy(); });
    ASSERT_EQ(records().size(), before + 1);
    EXPECT_NEAR(records().back().body["remainderTrainedTime"], 180, 0.5);

    begin(R"("courseTime":300,"uploadInterval":60)");
    runSeconds(61);
    leave();
    EXPECT_EQ(records().size(), before + 2) << "this one had arrived";

    answer(500);
    begin(R"("courseTime":300,"uploadInterval":60)");
    runSeconds(61);
    leave();
    answer(200);
    const size_t heard = server.reports("/appUser").size();
    HotPortController::Instance->PostBeginTrain({}, {});  // at once, and perhaps the same one
    waitFor([&] { return !server.reports("/appUser/beginTrain").empty(); });
    EXPECT_EQ(server.reports("/appUser").at(heard).path, "/appUser/keepTime");

    logIn();
    answer(500);
    begin(R"("courseTime":300,"uploadInterval":60)");
    runSeconds(61);
    leave();
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    const size_t beforeLogout = records().size();
    runSeconds(3.5);
    waitFor([] { return !http().busy(); });
    EXPECT_EQ(records().size(), beforeLogout + 1) << "in the name of the child that trained";
}

TEST_F(TrainingTest, AfterALoginHasRunOutOnlyANewOneOfTheSameChildTellsTheEnd) {
    auto triedAgain = [&] {
        auto pass = [] { runSeconds(3.5), waitFor([] { return !http().busy(); }); };
        pass();
        // The last record or the end, whichever the server refused first.
        const size_t before = server.reports("/appUser").size();
        pass();
        return server.reports("/appUser").size() > before;
    };
    logIn();
    GameStatic::User_token = "has run out";
    begin(R"("courseTime":1,"restTime":90,"uploadInterval":60)");
    runSeconds(1.1);
    waitFor([&] { return rests(); });
    EXPECT_TRUE(triedAgain());
    for (bool same : {false, true}) {
        LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
        logIn(same ? "13800000000" : "13900000000");
        EXPECT_EQ(triedAgain(), !same);
    }
}

TEST_F(TrainingTest, ARecordThatHungFailsDuringTheLastTry) {
    logIn();
    server.setFaults({{"/appUser/keepTime", ServerFault::silent}, {"/appUser/endTrain"}});
    begin(R"("courseTime":1,"restTime":90,"uploadInterval":60)");
    runSeconds(1.1);
    waitFor([&] { return rests(); });
    waitFor([frames = 0]() mutable { return ++frames > 100; });  // the record has reached the server, too
    const std::string taken = R"({"code":200})";
    server.setFaults({{"/appUser/endTrain", ServerFault::slow, 1},  // and the record's connection ends
                      {"/appUser/keepTime", ServerFault::error, 0, 200, -1, taken}});
    HotPortController::Instance->PostBeginTrain({}, {});
    for (int i = 0; i < 300; i++)
        runFrame(0.02, false), std::this_thread::sleep_for(std::chrono::milliseconds(3));
    waitFor([&] { return !server.reports("/appUser/beginTrain").empty() && !http().busy(); });
    std::string heard;
    for (auto& one : server.reports("/appUser")) heard += one.path.substr(strlen("/appUser")) + " ";
    EXPECT_EQ(heard, "/addDevicesInfo /endTrain /keepTime /endTrain /keepTime /beginTrain ");
}

// Whatever the server says to the end of a course, the child gets its rest and then its plan.
TEST_F(TrainingTest, End) {
    auto page = [](int status, const std::string& body) {
        return std::vector<ServerFault>{{"/appUser/endTrain", ServerFault::error, 0, status, -1, body}};
    };
    for (const auto& faults : {std::vector<ServerFault>{}, page(500, ""), page(200, R"({"code":401})"),
                               page(200, R"({"code":9999})"), page(200, "<html>")}) {
        SCOPED_TRACE(faults.empty() ? "good" : faults[0].body);
        server.setFaults(faults);
        begin(R"("courseTime":1,"restTime":90,"uploadInterval":60)");
        runSeconds(1.1);
        waitFor([&] { return rests(); });
        EXPECT_EQ(timeScale(), 0);
        reloadScene();  // by a game that doesn't ask
        runFrame(0.01, false);
        EXPECT_EQ(timeScale(), 0);
        std::string digits;
        for (auto& text : overlay->TrainEnd->TextTrainEndList) digits += text->text;
        EXPECT_EQ(digits, "0129");
        runSeconds(89.8);
        EXPECT_EQ(std::exchange(wanted, ""), "");
        runSeconds(0.3);
        EXPECT_FALSE(rests());
        EXPECT_EQ(std::exchange(wanted, ""), "Overlay");
        EXPECT_EQ(timeScale(), 1);
    }
    begin(R"("courseTime":1,"restTime":0,"uploadInterval":60)");
    runSeconds(1.1);
    waitFor([&] { return !wanted.empty(); });
    EXPECT_FALSE(rests());
    EXPECT_FALSE(GameStatic::IsGameVRPause);
}

// A session that ends in the middle takes its course along.
TEST_F(TrainingTest, LogoutEndsCourse) {
    begin(R"("courseTime":1,"restTime":90,"uploadInterval":60)");
    runSeconds(1.1);  // the server is just hearing of the end
    LoginRegistMgr::GetInstance().DeleteMyUserInfoGameStatic();
    EXPECT_EQ(wanted, "HomePage");
    for (int i = 0; i < 100; i++)
        runFrame(0.01, false), std::this_thread::sleep_for(std::chrono::milliseconds(3));
    EXPECT_FALSE(rests());
    EXPECT_FALSE(clockShows());
}

TEST_F(TrainingTest, EyesByHalf) {
    struct Case {
        const char* plan;
        int first, second;
        bool oneEye = true;
    };
    for (const Case& one : std::vector<Case>{{"left", 1, 1},
                                             {"right", 2, 2},
                                             {"left_then_right", 1, 2},
                                             {"right_then_left", 2, 1},
                                             {"both_eyes", 0, 0},
                                             {"left", 0, 0, false}}) {
        begin(formatText(
            R"("courseTime":100,"uploadInterval":500,"isVr":true,"isTrainInOneEye":{0},"vrEyeType":"{1}")",
            one.oneEye ? "true" : "false", one.plan));
        runSeconds(49.9);
        EXPECT_EQ(GameStatic::VRCameraModel, one.first) << one.plan;
        runSeconds(0.2);
        EXPECT_EQ(GameStatic::VRCameraModel, one.second) << one.plan;
    }
}

// Whatever the server answers instead: nothing is stored, nobody is told that it worked, and the app goes on.
TEST_F(TrainingTest, ServerFaults) {
    setLogPrinted(LogLevel(9));
    auto& known = ModuleManager::GetInstance();
    known.CourseResult.introduce = known.CheckCurrentGameResourceResult.gameResourceId =
        known.PreparationBeforeTrainResult.preparationBeforeTrain = known.BeginTrainResult.cover = "kept";
    known.ModuleResult.module.resize(1);
    auto& host = *HotPortController::Instance;
    auto& courses = *ModulePortController::Instance;
    int told = 0;
    Callback<> tell{host, [&] { told++; }};
    const std::vector<std::function<void()>> requests = {
        [&] { host.PostSystemMaintenance(tell); },
        [&] { host.PostPreparationBeforeTrain({}, tell); },
        [&] { host.PostBeginTrain({}, tell); },
        [&] { courses.PostCourse({}, tell); },
        [&] { courses.PostGameDescription({}, tell); },
        [&] { courses.PostAwaitChangeCourseList({}, tell); },
        [&] { courses.PostCheckCurrentGameResource({}, tell); },
    };
    patience.waiting = std::chrono::milliseconds(400);
    auto page = [](int status, const char* body) {
        return ServerFault{"/", ServerFault::error, 0, status, -1, body};
    };
    for (const ServerFault& fault :
         {ServerFault{"/", ServerFault::silent}, ServerFault{"/", ServerFault::broken}, page(500, ""),
          page(200, "<html>"), page(200, R"({"code":200,"result":["other"]})"), page(200, R"({"code":401})"),
          page(200, R"({"code":9999,"message":"坏了"})")}) {
        server.setFaults({fault});
        for (auto& request : requests) request();
        for (int i = 0; i < 60; i++)
            runFrame(0.01, false), std::this_thread::sleep_for(std::chrono::milliseconds(10));
        EXPECT_EQ(told, 0) << fault.kind << fault.body;
    }
    EXPECT_EQ(known.CourseResult.introduce, "kept");
    EXPECT_EQ(known.CheckCurrentGameResourceResult.gameResourceId, "kept");
    EXPECT_EQ(known.PreparationBeforeTrainResult.preparationBeforeTrain, "kept");
    EXPECT_EQ(known.BeginTrainResult.cover, "kept");

    server.setFaults({});
    logIn();
    courses.PostCourse({}, tell);
    waitFor([&] { return told == 1; });
}
