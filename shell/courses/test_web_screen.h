#pragma once
// For tests of screens with a web page. The browser keeps the machine's time, not the test's.
#include "core/state/local_prefs.h"
#include "engine/media/trust.h"
#include "engine/media/web_view.h"
#include "host/hot_update_controller.h"
#include "shell/courses/enlightenment/enlightenment.h"
#include "shell/courses/test_course.h"

namespace courses {

class WebScreenTest : public CourseTest {
protected:
    WebScreenTest() {
        serveMadeFiles();
        trustForMedia(folder + "/identity/certificate.pem");
        GameStatic::IsMyUserStatement = true;
        logIn();
    }
    ~WebScreenTest() override {
        HotUpdateController::Instance->leaveCourse();
        enlightenment::EnlightenmentView::TypeIndex = -1;
        GameStatic::Course = nullptr;
        GameStatic::PackageName = "";
    }

    // From the home page, as a child who has seen the hub's guides.
    void openCourse(const std::string& module, const std::string& course) {
        for (std::string guide : {"", "1", "2"}) LocalPrefs::SetInt("EnlightenmentCourse" + guide, 1);
        press("启蒙");
        press(module);
        press(course);
    }
    // Until the script gives "true" in the page.
    static void awaitPage(const std::string& script) {
        auto answer = std::make_shared<std::string>("not asked");
        waitFor([&] {
            if (*answer == "true") return true;
            if (*answer == "asked" || !WebView::anyShown()) return false;
            *answer = "asked";
            findOne<WebView>()->run(script, [answer](const std::string& text) { *answer = text; });
            return false;
        });
        ASSERT_EQ(*answer, "true") << script;
    }
    static void runInPage(const std::string& script) { findOne<WebView>()->run(script); }
};

}  // namespace courses
