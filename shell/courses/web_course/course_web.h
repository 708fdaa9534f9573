#pragma once
// A course that is a web page.
#include "core/state/singletons.h"
#include "engine/media/web_view.h"
#include "engine/ui/text.h"

namespace courses::web_course {

// Its object has the WebView, and the Image that the page shows in.
class CourseWebPage : public Component {
public:
    std::string address;
    Ref<Object> waiting, lost;  // while the page comes; when it didn't

    void OpenWebPage(const std::string& url);
    void CloseWebView();
    void Reload();

    void created() override;
    FIELDS(address, waiting, lost)

private:
    enum class State { closed, loading, shown, failed };
    void enter(State now);
    Routine finished();

    State state = State::closed;
    Ref<WebView> view;
};

class CourseWebCtr : public ComponentSingleton<CourseWebCtr> {
public:
    static inline float _timer = 0;  // seconds on the page

    Ref<CourseWebPage> page;
    Ref<Text> elapsed;
    Ref<Object> failure;  // this device can't show web pages

    void ButRest();
    void ButQuit();
    void OpenObject(Ref<Object> panel);
    void CloseObject(Ref<Object> panel);

    void started() override;
    void frame() override;
    void destroyed() override;
    FIELDS(page, elapsed, failure, ButRest, ButQuit, OpenObject, CloseObject)
};

}  // namespace courses::web_course
