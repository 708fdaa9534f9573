#pragma once
// The scene of a single web page over the whole screen. Whoever opens it writes GameStatic::WebPageUrl,
// IsPortrait and, to come back elsewhere than to the service page, PackageName.
#include "core/state/singletons.h"
#include "engine/device/window.h"
#include "engine/media/web_view.h"

class STWebPageView;

class WebPageControl : public ComponentSingleton<WebPageControl> {
public:
    Ref<STWebPageView> page;
    Ref<Object> back;  // while the page loads; then it has ways of its own, unless it led to another site

    void ButtonSceneBack();
    void IsPortraitSet();  // the screen as it was before

    void started() override { begin(); }
    void destroyed() override;
    FIELDS(page, back, ButtonSceneBack)

private:
    Routine begin();
    Orientation before = Orientation::landscape;
};

// Shows the page and does what it asks for.
class STWebPageView : public Component {
public:
    void OpenWebPage(const std::string& url);
    void CloseWebView();

    void destroyed() override;
    FIELDS()

private:
    void OnMessageReceived(const WebMessage& message);
    void leave();

    Ref<WebView> view;
};
