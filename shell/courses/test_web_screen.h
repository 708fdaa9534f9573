#pragma once
// For tests of screens with a web page. The browser keeps the machine's time, not the test's.
#include "engine/media/trust.h"
#include "engine/media/web_view.h"
#include "host/hot_update_controller.h"
#include "shell/courses/test_course.h"

namespace courses {

class WebScreenTest : public CourseTest {
protected:
    WebScreenTest() {
        trustForMedia(folder + "/identity/certificate.pem");
        GameStatic::IsMyUserStatement = true;
        logIn();
    }
    ~WebScreenTest() override {
        HotUpdateController::Instance->leaveCourse();
        GameStatic::Course = nullptr;
        GameStatic::PackageName = "";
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
