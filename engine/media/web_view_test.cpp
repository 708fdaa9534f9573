#include "engine/media/web_view.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/device/app.h"
#include "engine/device/input.h"
#include "engine/ui/image.h"
#include "engine/ui/test_hand.h"
#include "engine/world/project_files.h"
#include "engine/world/test_world.h"

namespace {
// A page lives in processes of its own, so here the clock is the real one.
bool comes(const std::function<bool()>& condition) {
    for (double end = steadySeconds() + 30; steadySeconds() < end;
         std::this_thread::sleep_for(std::chrono::milliseconds(5))) {
        runFrame(1 / 60.0, false);
        if (condition()) return true;
    }
    return false;
}

const char* const wholePage =
    "  - Canvas: {Canvas: {}, children: [{Page: {rect: fill, Image: {}, WebView: {}}}]}";

const char* const page = R"(<body style="margin: 0; background: #0000ff; height: 2000px">
    <div style="position: absolute; left: 50px; top: 25px; width: 50px; height: 50px; background: #ff0000"
         onclick="location.href = 'app://action?key=002&text=a%20b'"></div>
    <input id="name" style="position: absolute; top: 150px"><script>function six() { return 2 * 3 }</script>)";
}  // namespace

TEST(WebView, showsAPageThatTalksWithTheApp) {
    openScene(R"(
  - Canvas:
      Canvas: {}
      children:
        - Page: {rect: {anchor: top-left, pivot: [0, 1], size: [640, 480]}, Image: {}, WebView: {}})");
    auto view = findOne<WebView>();
    auto image = findOne<Image>();
    std::vector<std::string> events;
    view->finished.add(*view, [&] { events.push_back("finished"); });
    view->failed.add(*view, [&](int, std::string) { events.push_back("failed"); });
    view->message.add(*view, [&](WebMessage m) {
        events.push_back(m.path + " " + m.argument("key") + " " + m.argument("text"));
    });
    auto happens = [&](const std::string& event) {
        bool did = comes([&] { return !events.empty(); });
        EXPECT_THAT(events, testing::ElementsAre(event));
        events.clear();
        return did;
    };

    view->detail = 2;
    view->openText(page);
    ASSERT_TRUE(happens("finished"));
    auto red = [&] {
        return image->picture.pixel(150, 480 - 100).r > 0.9f && image->picture.pixel(20, 20).b > 0.9f;
    };
    EXPECT_TRUE(comes(red));
    EXPECT_EQ(image->picture.size(), Vec2(640, 480));

    input.feed(MouseMoved{{150, 1080 - 100}}, MousePressed{});
    runFrame(1 / 60.0, false);
    input.feed(MouseReleased{});
    happens("action 002 a b");

    std::string answer;
    auto keep = [&](const std::string& text) { answer = text; };
    view->run("six()", keep);
    EXPECT_TRUE(comes([&] { return answer == "6"; }));
    view->run("document.getElementById('name').focus()", keep);
    EXPECT_TRUE(comes([&] { return answer != "6"; }));
    input.feed(TextTyped{"小5!"});
    EXPECT_TRUE(comes([&] {
        view->run("document.getElementById('name').value", keep);
        return answer == "小5!";
    }));
    for (Key key : {Key::left, Key::del, Key::home, Key::del}) {
        input.feed(KeyPressed{key}, KeyReleased{key});
        for (int i = 0; i < 2; i++) runFrame(1 / 60.0, false);
    }
    EXPECT_TRUE(comes([&] {
        view->run("document.getElementById('name').value", keep);
        return answer == "5";
    }));

    input.feed(WheelTurned{-2});
    EXPECT_TRUE(comes([&] {
        view->run("scrollY", keep);
        return answer == "120";  // of its own pixels, which are twice as large
    })) << answer;

    // A film may fill the view, and let it go again.
    view->run(
        "document.onwebkitfullscreenchange = () => "
        "location.href = 'app://full/' + !!document.webkitFullscreenElement; "
        "document.body.webkitRequestFullscreen()");
    happens("full/true  ");
    view->run("document.webkitExitFullscreen()");
    happens("full/false  ");

    // The device's own files are out of reach.
    view->run(
        "fetch('file:///etc/hostname').then(() => location.href = 'app://got', () => location.href = "
        "'app://refused')");
    happens("refused  ");
    view->open("file:///etc/hostname");
    happens("failed");
    view->open("http://127.0.0.1:54321/");
    happens("failed");

    EXPECT_TRUE(WebView::anyShown());
    input.feed(KeyPressed{Key::escape});
    EXPECT_TRUE(comes([] { return !WebView::anyShown(); }));
}

// Such as the next letter of an eye chart.
TEST(WebView, loadsAPictureOnceThatComesAgain) {
    openScene(wholePage);
    httplib::Server web;
    web.set_keep_alive_max_count(1);
    std::atomic<int> asked = 0;
    web.Get("/", [](auto&, auto& answer) {
        answer.set_content(R"(<img id=shown><script>
            let turn = 0;
            setInterval(() => {
                shown.src = turn++ % 2 ? 'dog.svg' : 'cat.svg';
                if (turn == 9) location.href = 'app://seen';
            }, 50)</script>)",
                           "text/html");
    });
    web.Get("/.*svg", [&](auto&, auto& answer) {
        asked++;
        answer.set_header("Cache-Control", "max-age=60");
        answer.set_content("<svg xmlns='http://www.w3.org/2000/svg'/>", "image/svg+xml");
    });
    const std::string address = "http://127.0.0.1:" + std::to_string(web.bind_to_any_port("127.0.0.1"));
    std::jthread serving([&] { web.listen_after_bind(); });
    auto view = findOne<WebView>();
    bool seen = false;
    view->message.add(*view, [&](const WebMessage&) { seen = true; });
    view->open(address);
    EXPECT_TRUE(comes([&] { return seen; }));
    EXPECT_EQ(asked, 2);
    seen = false;
    view->open(address);  // its server may have changed them
    EXPECT_TRUE(comes([&] { return seen; }));
    EXPECT_EQ(asked, 4);
    seen = false;
    view->reload();
    EXPECT_TRUE(comes([&] { return seen; }));
    EXPECT_EQ(asked, 6);
    web.stop();
}

// Such as a cartoon without a page around it.
TEST(WebView, opensAFilm) {
    openScene(wholePage);
    httplib::Server web;
    web.Get("/", [](auto&, auto& answer) { answer.set_content("#EXTM3U", "application/vnd.apple.mpegurl"); });
    const int port = web.bind_to_any_port("127.0.0.1");
    std::jthread serving([&] { web.listen_after_bind(); });
    auto view = findOne<WebView>();
    std::string told;
    view->finished.add(*view, [&] { told = "finished"; });
    view->failed.add(*view, [&](int, const std::string& why) { told = why; });
    view->open("http://127.0.0.1:" + std::to_string(port));
    EXPECT_TRUE(comes([&] { return !told.empty(); }));
    EXPECT_EQ(told, "finished");
    web.stop();
}

// Many games halt their sounds themselves while another window is in front.
TEST(WebView, isHeardAgainAfterAnotherWindow) {
    openScene(wholePage);
    auto view = findOne<WebView>();
    view->keepsData = true;  // as for games
    std::string told;
    view->message.add(*view, [&](const WebMessage& message) { told = message.path; });
    view->openText(R"(<script>
        document.documentElement.dispatchEvent(new Event('play'));  // as some players tell of their films
        const sounds = new AudioContext(), tone = sounds.createOscillator();
        tone.connect(sounds.destination);
        tone.start();
        const music = new Audio();
        music.autoplay = true;
        const begun = setInterval(() => {
            if (sounds.currentTime > 2) clearInterval(begun), location.href = 'app://begun';
        }, 50);
        document.onvisibilitychange = () => {
            if (document.hidden) return sounds.suspend(), location.href = 'app://muted/' + music.muted;
            const before = sounds.currentTime, back = Date.now();
            sounds.resume();
            const heard = setInterval(() => {
                if (sounds.currentTime < before + 0.2) return;
                clearInterval(heard);
                location.href = 'app://' + (Date.now() < back + 1500);
            }, 50);
        }</script>)");
    ASSERT_TRUE(comes([&] { return told == "begun"; }));
    setAppPaused(true);
    ASSERT_TRUE(comes([&] { return told == "muted/true"; }));
    setAppPaused(false);
    EXPECT_TRUE(comes([&] { return told != "muted/true"; }));
    EXPECT_EQ(told, "true");
}

// Debian 13's browser would end it after one round.
TEST(WebView, repeatsMusic) {
    openScene(wholePage);
    auto view = findOne<WebView>();
    bool heard = false;
    view->message.add(*view, [&](const WebMessage&) { heard = true; });
    view->openText(R"(<script>
        const half = 'RIFF\xc4\x0f\0\0WAVEfmt \x10\0\0\0\x01\0\x01\0\x40\x1f\0\0\x40\x1f\0\0\x01\0\x08\0' +
            'data\xa0\x0f\0\0' + '\x80'.repeat(4000);  // of a second
        const music = new Audio('data:audio/wav;base64,' + btoa(half));
        music.loop = true;
        music.play();
        let last = 0, rounds = 0;
        setInterval(() => {
            if (music.currentTime < last && ++rounds == 3) location.href = 'app://heard';
            last = music.currentTime;
        }, 20)</script>)");
    EXPECT_TRUE(comes([&] { return heard; }));
}

// The page stands still meanwhile, and goes on when its view is closed.
TEST(WebView, asksInPanelsOfTheApp) {
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    openScene(wholePage);
    auto view = findOne<WebView>();
    std::string told;
    view->message.add(*view, [&](const WebMessage& message) { told = message.path; });
    struct Case {
        std::string script, typed, press, answer;
    };
    for (const Case& one : std::vector<Case>{
             {"alert('Saved')", "", "好的", "undefined"},
             {"confirm('Delete it?')", "", "好的", "true"},
             {"confirm('Delete it?')", "", "取消", "false"},
             {"prompt('Who?', 'Tim')", "my", "好的", "Timmy"},
             {"prompt('Who?')", "my", "取消", "null"},
         }) {
        SCOPED_TRACE(one.script + " " + one.press);
        view->openText("<script>location.href = 'app://' + " + one.script + "</script>");
        ASSERT_TRUE(comes([&] { return findControl(one.press) && seen(*findControl(one.press)); }));
        EXPECT_EQ(bool(findControl("Field")), !one.typed.empty());
        input.feed(TextTyped{one.typed});
        runFrame(1 / 60.0, false);
        findControl(one.press)->get<Button>()->press();
        EXPECT_TRUE(comes([&] { return !told.empty(); }));
        EXPECT_EQ(std::exchange(told, ""), one.answer);
    }

    bool finished = false;
    view->finished.add(*view, [&] { finished = true; });
    auto openAndTap = [&](const std::string& html) {
        finished = false;
        view->openText(html);
        EXPECT_TRUE(comes([&] { return std::exchange(finished, false); }));
        input.feed(MouseMoved{{960, 540}}, MousePressed{});
        runFrame(1 / 60.0, false);
        input.feed(MouseReleased{});
    };
    openAndTap(R"(<select style="position: fixed; inset: 0; width: 100%; height: 100%"
        onchange="location.href = 'app://' + value"><option>red<option disabled>green<option>blue</select>)");
    ASSERT_TRUE(comes([] { return bool(findControl("blue")); }));
    EXPECT_FALSE(findControl("green"));
    findControl("blue")->get<Button>()->press();
    EXPECT_TRUE(comes([&] { return told == "blue"; }));

    // Every page may be left.
    openAndTap(
        R"(<body onbeforeunload="return 'Stay?'"><a href="about:blank" style="position: fixed; inset: 0">)");
    EXPECT_TRUE(comes([&] { return finished; }));

    view->openText("<script>confirm('Stay?')</script>");
    ASSERT_TRUE(comes([] { return bool(findControl("好的")); }));
    view->close();
    runSeconds(0.1);
    EXPECT_FALSE(canRead("Stay?"));
}
