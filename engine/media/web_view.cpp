#include "engine/media/web_view.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/device/input.h"
#include "engine/device/pointer.h"
#include "engine/device/window.h"
#include "engine/media/module.h"
#include "engine/media/shown_picture.h"
#include "engine/media/trust.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(WebView)

namespace {
bool started = false;

const WebEngine* webEngine() {
    static const WebEngine* engine = [] {
        auto* start = moduleFunction<decltype(startWebEngine)>("web", "startWebEngine");
        started = true;
        // Tests and tools delete their data folder while the browser's processes would still write to it.
        std::string folder = clockIsVirtual() ? "" : dataFolder() + "/web";
        return start ? start(folder, trustedForMedia()) : nullptr;
    }();
    return engine;
}

void turnPages() {
    if (started && webEngine()) webEngine()->turn();
}
PhaseHook turning(Phase::input, 10, turnPages);
}  // namespace

bool WebView::possible() { return webEngine(); }

bool WebView::anyShown() {
    for (auto& view : findAll<WebView>())
        if (view->page) return true;
    return false;
}

void WebView::clearData() {
    if (webEngine()) webEngine()->clearData();
}

void WebView::open(const std::string& address) {
    if (WebPage* page = ready()) page->open(address);
}
void WebView::openText(const std::string& html) {
    if (WebPage* page = ready()) page->openText(html);
}
void WebView::reload() {
    if (page) page->reload();
}
void WebView::run(const std::string& script, std::function<void(const std::string&)> then) {
    if (page) page->run(script, std::move(then));
}

void WebView::close() {
    page.reset();
    news.reset();
    picture.update(Pixels(1, 1));
}

// Its page, made when there is none. Events wait for the next frame: what they lead to may close the page.
WebPage* WebView::ready() {
    if (page) return page.get();
    if (!webEngine()) {
        failed(0, "web pages can't be shown here");
        return nullptr;
    }
    news = std::make_shared<std::vector<std::function<void()>>>();
    auto later = [news = news.get()](auto& signal, auto... values) {
        news->push_back([=, &signal] { signal(values...); });
    };
    size = wantedSize();
    page.reset(webEngine()->make(
        {.finished = [=, this] { later(finished); },
         .failed = [=, this](int code, const std::string& text) { later(failed, code, text); },
         .message = [=, this](const WebMessage& told) { later(message, told); },
         .closeWished = [this] { news->push_back([this] { wishClose(); }); },
         .drawn = [this](Pixels pixels) { picture.update(std::move(pixels)); }},
        size.x, size.y));
    picture.update(Pixels(1, 1));
    showOn(object(), picture);
    showKeyboard(active());  // the page may choose a field by itself
    page->setClear(clear);
    page->resize(size.x, size.y, detail);
    page->setShown(active());
    return page.get();
}

void WebView::wishClose() {
    if (closeWished.empty()) close();
    else closeWished();
}

// In units of its canvas.
glm::ivec2 WebView::wantedSize() const {
    Vec2 size = object().rectangle() ? object().rectangle()->size() : screenSize();
    return glm::max(glm::ivec2(glm::round(size)), 1);
}

void WebView::enabled() {
    if (page) page->setShown(true);
}
void WebView::disabled() {
    showKeyboard(false);
    if (page) page->setShown(false);
}

void WebView::frame() {
    if (!page) return;
    if (size != wantedSize()) {
        size = wantedSize();
        page->resize(size.x, size.y, detail);
    }
    for (char32_t sign : toCodes(input.typed)) page->type(sign);
    for (auto [key, sign] : {std::pair(Key::backspace, '\b'), {Key::enter, '\n'}, {Key::tab, '\t'}})
        if (input.key(key).typed) page->type(uint32_t(sign));
    if (input.wheel != 0 && object().rectangle()) {
        const glm::ivec2 place = placeOnPage(input.pointer.position);
        page->turnWheel(input.wheel, place.x, place.y);
    }
    if (input.key(Key::escape).down) wishClose();

    if (!news) return;
    auto told = std::exchange(*news, {});
    for (auto& one : told)
        if (page) one();
}

void WebView::touch(WebPage::Touch kind, const Pointer& pointer) {
    if (!page || !object().rectangle()) return;
    if (kind == WebPage::Touch::down) showKeyboard(true);  // its fields are its own business
    const glm::ivec2 place = placeOnPage(pointer.position);
    page->touch(kind, std::max(pointer.id, 0), place.x, place.y);
}
glm::ivec2 WebView::placeOnPage(Vec2 screenPoint) const {
    const Bounds2D area = object().rectangle()->area();
    const Vec2 point = localPoint(object(), screenPoint);
    return {point.x - area.min.x, area.max.y - point.y};
}
void WebView::pointerDown(const Pointer& pointer) { touch(WebPage::Touch::down, pointer); }
void WebView::drag(const Pointer& pointer) { touch(WebPage::Touch::moved, pointer); }
void WebView::pointerUp(const Pointer& pointer) { touch(WebPage::Touch::up, pointer); }
