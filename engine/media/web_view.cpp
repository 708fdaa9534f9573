#include "engine/media/web_view.h"

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/text.h"
#include "engine/device/input.h"
#include "engine/device/pointer.h"
#include "engine/device/window.h"
#include "engine/draw/moving_picture.h"
#include "engine/media/module.h"
#include "engine/media/shown_picture.h"
#include "engine/media/trust.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fill_list.h"
#include "engine/ui/input_field.h"
#include "engine/ui/scroll_view.h"

FIELDS_HERE(WebView)

namespace {
bool started = false;

const WebEngine* webEngine() {
    static const WebEngine* engine = [] {
        auto* start = moduleFunction<decltype(startWebEngine)>("web", "startWebEngine");
        started = true;
        // Tests and tools delete their data folder while the browser's processes would still write to it.
        const std::string folder = clockIsVirtual() ? "" : dataFolder() + "/web";
        return start ? start(folder, trustedForMedia()) : nullptr;
    }();
    return engine;
}

// As the page hears of them.
constexpr std::pair<Key, uint32_t> otherKeys[] = {
    {Key::backspace, 0xff08}, {Key::tab, 0xff09}, {Key::enter, 0xff0d},   {Key::home, 0xff50},
    {Key::left, 0xff51},      {Key::up, 0xff52},  {Key::right, 0xff53},   {Key::down, 0xff54},
    {Key::end, 0xff57},       {Key::del, 0xffff}, {Key::padEnter, 0xff0d}};
uint32_t keyFor(char32_t letter) { return letter < 0x100 ? letter : 0x1000000 + letter; }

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

bool WebView::elsewhere() const { return page && page->elsewhere(); }

void WebView::close() {
    destroy(question);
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
         .asked = [this](const WebQuestion& one) { news->push_back([=, this] { ask(one); }); },
         .closeWished = [this] { news->push_back([this] { wishClose(); }); },
         .drawn = [this](Pixels pixels) { return replacePixels(picture, std::move(pixels)); }},
        size.x, size.y, keepsData));
    picture.update(Pixels(1, 1));
    showOn(object(), picture);
    page->resize(size.x, size.y, detail);
    page->setShown(active());
    return page.get();
}

void WebView::wishClose() {
    if (closeWished.empty()) close();
    else closeWished();
}

void WebView::ask(const WebQuestion& asked) {
    destroy(question);
    question = copy(loadTemplate("ui/web-question"), canvasOf(object())->object());
    const Ref<Object> panel = question->find("Panel");
    const Ref<Text> text = panel->find("Text")->get<Text>();
    const Ref<InputField> field = panel->find("Field")->get<InputField>();
    const Ref<Button> yes = panel->find("Ways/Yes")->get<Button>(),
                      no = panel->find("Ways/No")->get<Button>();
    auto choose = [=, this](int option) {
        asked.agree(option, field->text);
        destroy(question);
    };
    text->text = asked.text;
    text->tags = false;
    field->object().setOn(asked.written.has_value());
    if (asked.written) field->set(*asked.written), field->focus();
    const Ref<ScrollView> list = panel->find("Options")->get<ScrollView>();
    Ref<Object> chosen;
    fillList(*list->content, panel->find("Row"), asked.options,
             [&](Object& row, const WebQuestion::Option& option, int number) {
                 row.find("Mark")->setOn(option.chosen);
                 if (option.chosen) chosen = row;
                 row.find("Text")->get<Text>()->text = option.text;
                 row.get<OpacityGroup>()->alpha = option.usable ? 1 : 0.5f;
                 row.get<Button>()->usable = option.usable;
                 row.get<Button>()->onClick.add(*this, [=] { choose(number); });
             });
    layOutNow(*question);
    if (chosen) list->reveal(*chosen);
    yes->object().setOn(asked.options.empty());
    yes->onClick.add(*this, [=] { choose(0); });
    no->object().setOn(asked.mayRefuse);
    no->onClick.add(*this, [this] { destroy(question); });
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
    destroy(question);
    if (page) page->setShown(false);
}
void WebView::appPaused(bool paused) {
    if (page) page->setShown(!paused && active());
    turnPages();  // or Debian 13's browser doesn't tell the page: no frame follows
}

void WebView::frame() {
    if (!page) return;
    if (size != wantedSize()) {
        size = wantedSize();
        page->resize(size.x, size.y, detail);
    }
    if (!question) writeAt(lastTouch);  // its fields are its own business
    for (char32_t letter : toCodes(input.typed)) page->press(keyFor(letter));
    for (auto [key, name] : otherKeys)
        if (input.key(key).typed) page->press(name);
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
    lastTouch = pointer.position;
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
