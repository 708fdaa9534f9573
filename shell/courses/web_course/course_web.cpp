#include "shell/courses/web_course/course_web.h"

#include "core/tools/other_tool.h"
#include "core/tools/utility_tool.h"
#include "engine/ui/image.h"
#include "shell/courses/web_screen.h"
#include "shell/panels.h"

namespace courses::web_course {

namespace {
constexpr float scriptsReady = 1;  // seconds after the page is there
}

void CourseWebPage::created() {
    view = get<WebView>();
    view->finished.add(*this, [this] { finished(); });
    view->failed.add(*this, [this](int code, const std::string& text) {
        logError("加载网址课程报错 ：{0}\n{1}", code, text);
        OtherTool::WarningTip("训练课程走丢了！\n请点击刷新重试！");
        CloseWebView();
        enter(State::failed);
    });
    view->closeWished.add(*this, [] {});  // the back key doesn't end a course
    view->message.add(*this, [](const WebMessage& message) {
        if (asksToClose(message)) CourseWebCtr::Instance->ButQuit();
    });
}

void CourseWebPage::enter(State now) {
    state = now;
    get<Image>()->setOn(state == State::shown);
    if (waiting) waiting->setOn(state == State::loading);
    if (lost) lost->setOn(state == State::failed);
}

void CourseWebPage::OpenWebPage(const std::string& url) {
    address = url;
    enter(State::loading);
    view->open(wholeAddress(url));
}

Routine CourseWebPage::finished() {
    enter(State::shown);
    co_await seconds(scriptsReady);
    // Some games have no "cc", and stop at any error.
    view->run("try { cc.view.enableAutoFullScreen(false); } catch {}");
}

// A page that never came can't reload itself, and one that a link led to isn't the course.
void CourseWebPage::Reload() {
    if (state == State::shown && !view->elsewhere()) view->reload();
    else OpenWebPage(address);
}

void CourseWebPage::CloseWebView() {
    view->close();
    enter(State::closed);
}

void CourseWebCtr::started() {
    if (!WebView::possible()) return failure->setOn(true);
    GameStatic::IsSetActiveRequest = true;
    page->OpenWebPage(page->address);
}

void CourseWebCtr::frame() {
    if (!GameStatic::IsSetActiveRequest) return;
    _timer += frameTime();
    elapsed->text = UtilityTool::TimeUtility::TimeOfMs1(_timer);
}

// The page goes with the scene.
void CourseWebCtr::destroyed() {
    _timer = 0;
    GameStatic::IsSetActiveRequest = false;
}

void CourseWebCtr::ButRest() {
    if (WebView::possible()) page->Reload();
}

void CourseWebCtr::ButQuit() {
    page->CloseWebView();
    leaveWebScreen();
}

void CourseWebCtr::OpenObject(Ref<Object> panel) { openPanel(panel); }
void CourseWebCtr::CloseObject(Ref<Object> panel) { closePanel(panel); }

}  // namespace courses::web_course
