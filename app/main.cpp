// app [SCENE] [--verbose] [--seconds N]: opens the first scene, or the named one. With --seconds it ends by
// itself and fails when anything went wrong; for checks of the whole app. The terminal shows errors, with
// --verbose the whole log.
#include <cstdio>
#include <cstdlib>
#include <thread>

#include "app/memory.h"
#include "app/one_copy.h"
#include "app/own_files.h"
#include "core/web/https_config.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/folders.h"
#include "engine/base/settings.h"
#include "engine/device/app.h"
#include "engine/device/window.h"
#include "engine/draw/detail.h"
#include "engine/media/sound.h"
#include "engine/world/pch.h"

namespace {
constexpr double frameLength = 1.0 / 60;  // faster screens show a frame twice

// A school's proxy can't reach the server on this machine.
void reachThisMachineDirectly() {
    std::string direct = "localhost,127.0.0.1";
    for (const char* name : {"no_proxy", "NO_PROXY"})
        if (const char* others = std::getenv(name)) {
            if (others == std::string_view("*")) return;  // no proxy at all; counts only alone
            direct += std::string(",") + others;
        }
    setenv("no_proxy", direct.c_str(), true);
}

void runUntil(double end) {
    double last = steadySeconds(), due = last;
    while (!appQuits() && steadySeconds() < end) {
        readDevices();
        if (appPaused()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
            last = steadySeconds();
            continue;
        }
        double now = steadySeconds();
        noteFrameLength(now - last);
        runFrame(now - last);
        last = now;
        showPicture();
        due = std::max(due + frameLength, now);
        if (double early = due - steadySeconds(); early > 0)
            std::this_thread::sleep_for(std::chrono::duration<double>(early));
    }
}
}  // namespace

int main(int count, char** words) {
    std::string scene = "InitScene";
    double seconds = 0;
    keepMemoryLow();
    reachThisMachineDirectly();
    setLogPrinted(LogLevel::error);
    for (int i = 1; i < count; i++) {
        std::string_view word = words[i];
        if (word == "--seconds" && i + 1 < count) seconds = std::atof(words[++i]);
        else if (word == "--verbose") setLogPrinted(LogLevel::info);
        else if (!word.starts_with("-")) scene = word;
        else return std::fprintf(stderr, "usage: app [SCENE] [--verbose] [--seconds N]\n"), 2;
    }
    const std::string kept = dataFolder();
    const bool alone = claimDataFolder();
    if (!alone) {
        std::fprintf(stderr, "the app already runs on %s\n", dataFolder().c_str());
        setDataFolder(newFolder("eyes"));
        scene = "AlreadyOpen";
    }
    try {
        openWindow({.title = "Eyes"});
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "%s\n", error.what()), 1;
    }
    suitDetailToMachine();
    openSpeakers();
    HttpsConfig::readServers();
    auto files = addFilesFor(scene);
    loadScene(scene);
    runUntil(seconds > 0 ? steadySeconds() + seconds : 1e300);
    quitApp();
    endWorld();
    closeWindow();
    settings().saveNow();  // what the scene stored as it ended
    finishWriting();
    if (dataFolder() != kept) deleteFile(dataFolder());
    // Now nothing is left to do, and a sound server that doesn't answer any more must not hold up the end.
    std::fflush(nullptr);
    std::_Exit(!alone || (seconds > 0 && logCounts().errors > 0));
}
