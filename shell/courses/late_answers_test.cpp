// The screens of the courses, when their answers are late or no good.
#include "core/state/local_prefs.h"
#include "shell/test_faults.h"

namespace courses {

namespace {
struct Screen {
    const char *phone, *scene, *path;
    std::vector<const char*> taps;  // the last one sends the request; with none, the opening does
    const char* back;
};
const Screen screens[] = {
    {"13800000002", "FullyOpenMode", "/appUser/module", {}, "BtnHome"},
    {"13800000002", "FullyOpenMode", "/appUser/choose/TopicGame", {"森林小熊"}, "BtnClose"},
    {"13800000003", "CustomMode", "/appUser/course", {}, "BtnHome"},
    {"13800000003", "CustomMode", "/appUser/changeCourse", {"ButtonChange", "Offer(Clone)"}, "不换了"},
    {"13800000007", "ThemeModel", "/appUser/topicGameList", {}, "BtnHome"},
    {"13800000007", "ThemeModel", "/appUser/choose/TopicGame", {"森林小熊"}, "BtnHome"},
    {"13800000000", "Enlightenment", "/appUser/openCourseList", {}, "BtnHome"},
    {"13800000000", "Experience", "/appUser/vrCourseList", {"进入体验馆"}, "BtnBack"},
    {"13800000000", "ClassRoom", "/appUser/coursePark", {}, "BtnBack"},
    {"13800000000", "PreschoolClass", "/appUser/preschoolClassroom", {}, "BtnBack"}};

struct Exceptions {
    std::string thrown;
    LogHandle listening = logListen([this](LogLevel level, const std::string& text, const std::string&) {
        if (level == LogLevel::exception) thrown += text + "\n";
    });
    ~Exceptions() { EXPECT_EQ(thrown, ""); }
};
}  // namespace

class LateAnswerTest : public ShellTest {
protected:
    static void tapAt(Vec2 place) {
        input.feed(FingerDown{0, place});
        runFrame(0.02, false);
        input.feed(FingerUp{0, place});
        runFrame(0.02, false);
    }
};

TEST_F(LateAnswerTest, NothingIsAskedTwiceOrShownOnTheNextScreen) {
    Exceptions none;
    serveMadeFiles();
    for (const Screen& screen : screens) {
        SCOPED_TRACE(std::string(screen.scene) + screen.path);
        server.passDays(0.002);  // until another code may be sent
        logIn(screen.phone);
        LocalPrefs::SetInt("VRExperienceEyeConfig", 0);
        const size_t before = sent(screen.path).size();
        server.setFaults({{screen.path, ServerFault::slow, screen.taps.empty() ? 0.2 : 1.5, 0, 1}});
        if (screen.taps.empty()) {
            loadScene(screen.scene);
            runFrame(0.02, false);
            runFrame(0.02, false);
        } else {
            open(screen.scene);
            for (size_t i = 0; i + 1 < screen.taps.size(); i++) press(screen.taps[i]);
            pass(1);
            Ref<Control> sends = findControl(screen.taps.back());
            ASSERT_TRUE(sends);
            const Vec2 place = fingerPlace(*sends);
            tapAt(place);
            tapAt(place);
        }
        open("VisionTest");
        EXPECT_EQ(sent(screen.path).size(), before + 1);
        EXPECT_TRUE(findControl("BtnAffirm"));
    }
}

TEST_P(server_faults, LeaveAWayBackFromTheCourses) {
    Exceptions none;
    serveMadeFiles();
    for (const Screen& screen : screens) {
        SCOPED_TRACE(std::string(screen.scene) + screen.path);
        mend();
        server.passDays(0.002);
        logIn(screen.phone);
        LocalPrefs::SetInt("VRExperienceEyeConfig", 0);
        if (screen.taps.empty()) spoil(screen.path);
        loadScene(screen.scene);
        for (const char* wanted : screen.taps) {
            settle();
            if (wanted == screen.taps.back()) spoil(screen.path);
            press(wanted);
        }
        for (int second = 0; second < 6; second++) {
            EXPECT_FALSE(canRead("配置成功"));
            pass(1);
        }
        mend();
        closePanels();
        EXPECT_TRUE(findControl(screen.back) || !GameStatic::IsLogin);
    }
}

}  // namespace courses
