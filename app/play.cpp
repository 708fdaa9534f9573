// Plays the whole app without a display, by commands from the keyboard or a file. It starts like the real one
// and needs a running local server.
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <iostream>
#include <sstream>
#include <thread>

#include "app/memory.h"
#include "app/own_files.h"
#include "core/packages/package_request.h"
#include "core/web/https_config.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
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
  until 休息 60         waits until a text can be read, for a minute at most
  press 开始训练        taps the button with this text or name; "press 开始 2" the second one
  tap 960,540           a point, from the lower left
  drag 960,800-960,300
  type 13800000000      into the field that was pressed last
  sms 13800000000 3     types the code that this phone was sent; 3: login, 5: password
  key Escape
  pad                   plugs a gamepad in
  open MallShop         a screen, from its package
  see                   lists what can be pressed and read
  draw 0.5              like wait, but every frame is drawn
  png NAME              saves a picture as NAME.png
)";
constexpr double frame = 1.0 / 60;
constexpr auto patience = std::chrono::seconds(15);  // with the server, in real time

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
        runFrame(frame, drawn);
        if (drawn) showPicture();
        moveVirtualClock(frame);
    }
}

void tap(Vec2 point) {
    input.feed(FingerDown{0, point});
    pass(0.1);
    input.feed(FingerUp{0, point});
    pass(0.1);
}

void press(const std::string& wanted, int number) {
    if (Ref<Control> control = findControl(wanted, number)) tap(fingerPlace(*control));
    else std::printf("! nothing to press is called %s\n", wanted.c_str());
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

std::vector<Vec2> readPoints(std::string text) {
    std::vector<Vec2> points;
    std::replace(text.begin(), text.end(), '-', ' ');
    std::replace(text.begin(), text.end(), ',', ' ');
    std::istringstream numbers(text);
    for (Vec2 point; numbers >> point.x >> point.y;) points.push_back(point);
    return points;
}

void drag(const std::vector<Vec2>& points) {
    constexpr int steps = 20;
    input.feed(FingerDown{0, points.at(0)});
    for (size_t leg = 1; leg < points.size(); leg++)
        for (int i = 1; i <= steps; i++) {
            input.feed(FingerMoved{0, mix(points[leg - 1], points[leg], float(i) / steps)});
            pass(frame);
        }
    input.feed(FingerUp{0, points.back()});
    pass(0.1);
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
    else if (command == "until") {
        double end = realTime() + (more.empty() ? 60 : std::stod(more));
        while (!canRead(what) && realTime() < end) pass(0.1);
        if (!canRead(what)) std::printf("! %s can't be read\n", what.c_str());
    } else if (command == "press") press(what, more.empty() ? 1 : std::stoi(more));
    else if (command == "tap") tap(readPoints(what).at(0));
    else if (command == "drag") drag(readPoints(what));
    else if (command == "type") type(what);
    else if (command == "sms") typeCode(what, more);
    else if (command == "key") {
        input.feed(KeyPressed{keyNamed(what)}, KeyReleased{keyNamed(what)});
        pass(0.1);
    } else if (command == "pad") input.feed(PadPlugged{true});
    else if (command == "open") PackageRequest::openScene(what);
    else if (command == "see") see();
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
    if (data.empty()) data = std::filesystem::temp_directory_path() / ("play-" + std::to_string(getpid()));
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
        for (std::string line; !appQuits() && std::getline(std::cin, line);) follow(line);
        endWorld();
        closeWindow();
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "play: %s\n", error.what()), 1;
    }
    return logCounts().errors > 0;
}
