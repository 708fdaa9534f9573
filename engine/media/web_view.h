#pragma once
#include "engine/draw/picture.h"
#include "engine/web/web_page.h"
#include "engine/world/signal.h"

// A web page in the Image on the same object: over the whole screen or a part of it, with the image's colour
// and opacity. While one shows, the Escape key is a wish to close it. What the page asks, with a dialog or a
// drop-down list, opens as a panel over its canvas.
class WebView : public Component {
public:
    float detail = 1;  // picture points to each point of the page: pages for phones are about 400 points wide
    bool keepsData = false;  // over restarts of the app, such as the levels of a web game

    Signal<> finished;                // the page is there
    Signal<int, std::string> failed;  // code and text
    Signal<WebMessage> message;       // from the page
    Signal<> closeWished;             // whoever listens decides; without listeners it closes

    static bool possible();  // on this device
    static bool anyShown();

    void open(const std::string& address);  // http or https
    void openText(const std::string& html);
    void reload();
    void close();
    bool elsewhere() const;  // its links led to another site than the one that was opened
    void run(const std::string& script, std::function<void(const std::string& answer)> then = {});
    static void clearData();  // what pages stored, and their cache; not of those that keep it

    void enabled() override;
    void frame() override;
    void disabled() override;
    void appPaused(bool paused) override;
    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;

    FIELDS(detail, keepsData, finished, failed, closeWished, open, reload, close)

private:
    WebPage* ready();
    void wishClose();
    void ask(const WebQuestion& asked);
    void touch(WebPage::Touch kind, const Pointer& pointer);
    glm::ivec2 placeOnPage(Vec2 screenPoint) const;  // from its upper left
    glm::ivec2 wantedSize() const;

    std::unique_ptr<WebPage> page;
    std::shared_ptr<std::vector<std::function<void()>>> news;  // what the page told since the last frame
    Ref<Object> question;                                      // lies over the page until it is answered
    Vec2 lastTouch{0};
    glm::ivec2 size{0};
    Picture picture;
};
FIELDS_IN_SOURCE(WebView)
