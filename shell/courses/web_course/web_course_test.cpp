#include "shell/courses/test_web_screen.h"
#include "shell/courses/web_course/course_web.h"

namespace courses::web_course {

using WebCourseTest = WebScreenTest;

TEST_F(WebCourseTest, ALessonToItsEnd) {
    openCourse("启蒙教育", "网络课堂");
    waitFor([] { return !canRead("课程马上就来"); });
    awaitPage("fillsScreen");
    pass(1.1);
    awaitPage("!fillsScreen");
    HostTest::press(Key::escape);
    EXPECT_TRUE(WebView::anyShown());
    EXPECT_TRUE(findControl("BtnQuit")) << "the back key opened no panel";

    runInPage("setTimeout = then => then(); begin(); answer((way + 1) % 4)");
    awaitPage("round == 0");
    runInPage("while (over.hidden) answer(way); over.querySelector('a[href]').click()");
    waitFor([] { return sceneName() != "CourseWeb"; });
    EXPECT_EQ(sceneName(), "Enlightenment");
    settle();
    EXPECT_EQ(sent("/appUser/saveTrainingRecordLog").size(), 1u);
    EXPECT_FALSE(GameStatic::IsSetActiveRequest);
    EXPECT_EQ(CourseWebCtr::_timer, 0);
}

TEST_F(WebCourseTest, ReloadBringsALostPageWhileTheTimeRunsOn) {
    server.setFaults({{"/eye_chart", ServerFault::error}});
    loadScene("CourseWeb");
    waitFor([] { return canRead("训练课程走丢了！\n请点击刷新重试！"); });
    EXPECT_FALSE(WebView::anyShown());
    server.setFaults({});
    pass(61);
    press("BtnReload");
    awaitPage("document.title == '认识视力表'");
    EXPECT_TRUE(canRead("01:0"));
    press("BtnQuit");
    EXPECT_EQ(sceneName(), "HomePage");
}

// Some games stop at any error.
TEST_F(WebCourseTest, BringsNoErrorIntoTheGame) {
    server.setFaults({{"/eye_chart", ServerFault::error, 0, 200, -1,
                       "<script>let errors = 0; onerror = () => errors++</script>"}});
    loadScene("CourseWeb");
    waitFor([] { return !canRead("课程马上就来"); });
    pass(1.1);
    awaitPage("!errors");
}

// Such as the levels of a web game. What the parents' pages stored must go, as another child may log in.
TEST_F(WebCourseTest, KeepsWhatItStoredWhenOtherPagesAreForgotten) {
    server.setFaults(
        {{"/eye_chart", ServerFault::error, 0, 200, -1,
          "<script>const visits = localStorage.visits = 1 + Number(localStorage.visits || 0)</script>"}});
    loadScene("CourseWeb");
    awaitPage("visits == 1");
    WebView::clearData();
    loadScene("CourseWeb");
    awaitPage("visits == 2");
}

}  // namespace courses::web_course
