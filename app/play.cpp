// Plays the whole app without a display, by commands from the keyboard or a file. It starts like the real one
// and needs a running local server.

#include <cstdio>
#include <iostream>
#include <sstream>
#include <thread>

#include "app/memory.h"
#include "app/own_files.h"
#include "app/script.h"
#include "core/packages/package_request.h"
#include "core/state/game_static.h"
#include "core/web/https_config.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/base/format.h"
#include "engine/base/json.h"
#include "engine/device/app.h"
#include "engine/device/input.h"
#include "engine/device/window.h"
#include "engine/draw/detail.h"
#include "engine/draw/frame.h"
#include "engine/media/sound.h"
#include "engine/net/http.h"
#include "engine/ui/test_hand.h"
#include "engine/world/pch.h"

namespace {
constexpr char help[] = R"(play [--size 1920x1080] [--data FOLDER] [--sound] [SCENE]

  wait 2.5              lets so many seconds pass; they take no longer than the machine needs
  sleep 9               hours with the lid closed; the server's clock is moved by itself
  until 休息 60         waits until a text can be read, for a minute at most
  press 开始训练        taps the button with this text or name once it can be reached; "press 开始 2" the second one
  tap 960,540           a point, from the lower left; "tap 960,540 2" holds it for 2 s, and so do the next three
  drag 960,800-960,300
  key Escape
  pad south             a gamepad's button, or its stick: "pad leftStick:-1,0 2". "pad" alone plugs it in
  type 13800000000      into the field that was pressed last
  sms 13800000000 3     types the code that this phone was sent; 3: login, 5: password
  open MallShop         a screen, from its package
  see                   lists what can be pressed and read
  draw 0.5              like wait, but every frame is drawn
  png NAME              saves a picture as NAME.png
)";
constexpr double frame = 1.0 / 60, longestWait = 60, longestPress = 10;  // seconds
constexpr auto patience = std::chrono::seconds(15);                      // with the server, in real time

// The server answers between two frames, however fast they go.
void awaitServer() {
    auto end = std::chrono::steady_clock::now() + patience;
    while (http().busy() && std::chrono::steady_clock::now() < end) {
        http().pump();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void pass(double seconds, bool drawn = false) {
    for (double left = seconds; left > 1e-9 && !appQuits(); left -= frame) {
        awaitServer();
        readDevices();
        runFrame(frame, drawn);
        if (drawn) showPicture();
        moveVirtualClock(frame);
    }
}

// Adds the action to a script, and plays it.
void act(void (Script::*add)(std::string_view), const std::string& what, const std::string& seconds = {}) {
    Script script;
    (script.*add)(what + (seconds.empty() ? "@0" : "@0-" + seconds));
    for (double time = 0; !script.done(); time += frame) {
        script.play(time);
        pass(frame);
    }
    pass(0.1);
}

// Waits until it can be reached, and while its panel pops in.
void press(const std::string& wanted, int number) {
    constexpr double step = 0.1, longestMove = 1;
    std::optional<Vec2> place;
    for (double waited = 0, moved = 0; waited < longestPress; waited += step, pass(step)) {
        const Ref<Control> control = findControl(wanted, number);
        const auto before =
            std::exchange(place, control ? std::optional(fingerPlace(*control)) : std::nullopt);
        if (!place || !seen(*control)) continue;
        if (place == before || (moved += step) > longestMove)
            return act(&Script::addTaps, formatText("{},{}", place->x, place->y));
    }
    std::printf("! nothing to press is called %s\n", wanted.c_str());
}

void see() {
    std::printf("scene %s\n", sceneName().c_str());
    for (auto& control : reachable()) {
        Vec2 place = fingerPlace(*control);
        std::printf("  [%s] %s  %.0f,%.0f\n", control->object().name.c_str(),
                    readable(control->object()).c_str(), place.x, place.y);
    }
    for (auto& text : findAll<Text>())
        if (!text->text.empty() && !text->object().getAbove<Control>())
            std::printf("  %s\n", text->text.c_str());
}

void type(const std::string& text) {
    input.feed(TextTyped{text});
    pass(0.1);
}

void typeCode(const std::string& phone, const std::string& kind) {
    http().send({.url = HttpsConfig::FormalUrl + "/control/code?phone=" + phone + "&type=" + kind},
                [](HttpAnswer answer) { type(Json::parse(answer.body).asText()); });
    awaitServer();
}

void picture(const std::string& name) {
    awaitServer();
    runFrame(0, true);
    saveFrame(name + ".png");
}

void follow(const std::string& line) {
    std::istringstream words(line);
    std::string command, what, more;
    words >> command >> what >> more;
    if (command == "wait") pass(std::stod(what));
    else if (command == "draw") pass(std::stod(what), true);
    else if (command == "sleep") moveVirtualClock(std::stod(what) * 3600);
    else if (command == "until") {
        double end = realTime() + (more.empty() ? longestWait : std::stod(more));
        while (!canRead(what) && realTime() < end) pass(0.1);
        if (!canRead(what)) std::printf("! %s can't be read\n", what.c_str());
    } else if (command == "press") press(what, more.empty() ? 1 : std::stoi(more));
    else if (command == "tap") act(&Script::addTaps, what, more);
    else if (command == "drag") act(&Script::addDrags, what, more);
    else if (command == "key") act(&Script::addKeys, what, more);
    else if (command == "pad") {
        input.feed(PadPlugged{true});
        if (!what.empty()) act(&Script::addPad, what, more);
    } else if (command == "type") type(what);
    else if (command == "sms") typeCode(what, more);
    else if (command == "open") {
        GameStatic::IsGameMain = true;
        GameStatic::InputModel = what.find("VR") != what.npos ? InputModel::Gamepad : InputModel::Keyboard;
        PackageRequest::openScene(what);
    } else if (command == "see") see();
    else if (command == "png") picture(what);
    else if (!command.empty() && command[0] != '#') std::printf("%s", help);
    std::fflush(stdout);
}
}  // namespace

int main(int count, char** words) {
    std::string scene = "InitScene", data;
    int width = 1920, height = 1080;
    for (int i = 1; i < count; i++) {
        std::string word = words[i];
        if (word == "--size" && i + 1 < count) std::sscanf(words[++i], "%dx%d", &width, &height);
        else if (word == "--data" && i + 1 < count) data = words[++i];
        else if (word == "--sound") openSpeakers();
        else if (word[0] != '-') scene = word;
        else return std::fprintf(stderr, "%s", help), 2;
    }
    if (data.empty()) data = newFolder("play");
    keepMemoryLow();
    setDataFolder(data);
    setLogPrinted(LogLevel::error);
    useVirtualClock(utcNow());
    try {
        openWindow({.width = width, .height = height, .offscreen = true});
        suitDetailToMachine();
        HttpsConfig::readServers();
        auto files = addFilesFor(scene);
        loadScene(scene);
        for (std::string line; !appQuits() && std::getline(std::cin, line);) try {
                follow(line);
            } catch (const std::exception& error) {
                std::printf("! %s\n", error.what());
            }
        endWorld();
        closeWindow();
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "play: %s\n", error.what()), 1;
    }
    return logCounts().errors > 0;
}
