// The developer's eye: runs a scene without a display, as fast as the machine allows, and takes pictures of
// it.
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "app/check.h"
#include "app/memory.h"
#include "app/own_files.h"
#include "app/script.h"
#include "app/stage.h"
#include "core/packages/native_scene_config.h"
#include "core/session/preschool_class_manager.h"
#include "core/state/game_static.h"
#include "engine/base/clock.h"
#include "engine/base/files.h"
#include "engine/base/json.h"
#include "engine/base/settings.h"
#include "engine/base/text.h"
#include "engine/device/app.h"
#include "engine/device/window.h"
#include "engine/draw/detail.h"
#include "engine/draw/frame.h"
#include "engine/physics/colliders_view.h"
#include "engine/world/content.h"
#include "engine/world/pch.h"
#include "engine/world/project_files.h"
#include "games/kit/eye_views.h"
#include "games/kit/eye_watch.h"
#include "games/kit/host_level.h"
#include "host/gratings/raster_manager.h"

namespace {
constexpr char help[] =
    R"(look SCENE [options]     runs one scene, by name or file, and ends with one line of JSON
look --all [options]     runs every scene of the table, draws some frames, and tells which ones fail
look --check             checks all content files, and the names of content in code, without running them

  --seconds 10           how long, in game time
  --play 30              then so many seconds of random taps, drags and keys, or of a gamepad in a headset's scene
  --difficulty 1         the host's level, 0 to 2, or 3 for none; the last line tells the level played
  --theme 5              of a theme game, 0 to 14
  --main 0               0: play at once, 1: start page first
  --eyes 1               in a headset: 0 both, 1 the left one, 2 the right one
  --grating 光栅名       lays this one over it
  --seed 7
  --set PopDropdownLevel=2       a stored setting: a whole number or a text
  --tap 960,540@2.5      at 2.5 s; points are game pixels from the LOWER left of a 1920 x 1080 screen
  --drag 100,100-400,100@4       both with a second finger: --tap 2:960,540@2.5
  --away 5-7             another window is in front, and the game stands still
  --keys "Space@3 Right@4-6"     from 4 s to 6 s; taps and drags take such spans as well
  --pad "south@3 leftStick:-1,0@4-6"    a gamepad's buttons north, east, south, west, up, down, left, right,
                         leftShoulder, rightShoulder, start, back, and its leftStick and rightStick
  --png shots/           saves pictures there, named by second
  --every 2              a picture every 2 s
  --draw                 draws every frame as the app does, and tells what one takes: milliseconds on the clock,
                         of all processor threads and of the main one, draw calls and triangles
  --detail 0             of solid things, from 0, the finest, to 4; else --draw lets it give way as in the app
  --glasses              each picture three times: as shown, through the red glass, through the other; and tells
                         what moved, appeared or flashed with one eye's things and so gives them away
  --colliders            with the outlines of all colliders
  --size 1920x1080       of the window
Once installed it takes each scene from its package, as the app does.
Exits with 1 when a hook throws or anything logs an error.
)";

constexpr int framesPerSecond = 60;
constexpr int longestRun = 600;  // seconds of real time for one scene of --all

struct Options {
    std::string scene, taps, drags, away, keys, pad, grating, pictures;
    double seconds = 10, play = 0, every = 1;
    int theme = 0, eyes = 0, width = 1920, height = 1080;
    bool onStartPage = true, all = false, check = false, colliders = false, draw = false, glasses = false;
    std::optional<int> difficulty, detail;
    uint64_t seed = 1;
    std::map<std::string, std::string> settings;
};

Options readOptions(int count, char** words) {
    Options options;
    for (int i = 1; i < count; i++) {
        std::string_view word = words[i];
        auto next = [&]() -> std::string {
            if (i + 1 == count) throw std::runtime_error(std::string(word) + " needs a value");
            return words[++i];
        };
        if (word == "--seconds") options.seconds = std::stod(next());
        else if (word == "--play") options.play = std::stod(next());
        else if (word == "--difficulty") options.difficulty = std::stoi(next());
        else if (word == "--theme") options.theme = std::stoi(next());
        else if (word == "--main") options.onStartPage = std::stoi(next()) != 0;
        else if (word == "--grating") options.grating = next();
        else if (word == "--eyes") options.eyes = std::stoi(next());
        else if (word == "--seed") options.seed = std::stoull(next());
        else if (word == "--set") {
            std::string text = next();
            size_t sign = text.find('=');
            if (sign == text.npos) throw std::runtime_error("--set needs KEY=VALUE");
            options.settings[text.substr(0, sign)] = text.substr(sign + 1);
        } else if (word == "--tap") options.taps += " " + next();
        else if (word == "--drag") options.drags += " " + next();
        else if (word == "--away") options.away += " " + next();
        else if (word == "--keys") options.keys += " " + next();
        else if (word == "--pad") options.pad += " " + next();
        else if (word == "--png") options.pictures = next();
        else if (word == "--every") options.every = std::max(std::stod(next()), 1.0 / framesPerSecond);
        else if (word == "--size") {
            if (std::sscanf(next().c_str(), "%dx%d", &options.width, &options.height) != 2)
                throw std::runtime_error("--size needs WIDTHxHEIGHT");
        } else if (word == "--colliders") options.colliders = true;
        else if (word == "--draw") options.draw = true;
        else if (word == "--detail") options.detail = std::stoi(next());
        else if (word == "--glasses") options.glasses = true;
        else if (word == "--all") options.all = true;
        else if (word == "--check") options.check = true;
        else if (options.scene.empty() && !word.starts_with("-")) options.scene = word;
        else throw std::runtime_error("unknown option " + std::string(word));
    }
    if (options.scene.empty() && !options.all && !options.check) throw std::runtime_error("which scene?");
    return options;
}

std::shared_ptr<ProjectFiles> projectFiles() {
    static auto files = std::make_shared<ProjectFiles>(sourceFolder());
    return files;
}

double milliseconds(clockid_t clock) {
    timespec time;
    clock_gettime(clock, &time);
    return time.tv_sec * 1e3 + time.tv_nsec * 1e-6;
}

double share(std::vector<double>& sorted, double part) {
    if (sorted.empty()) return 0;
    return std::round(sorted[size_t(part * double(sorted.size() - 1))] * 1000) / 1000;
}

// What drawn frames take.
class DrawMeter {
public:
    void start() { before = clocks(), drawCounts = {}; }
    void stop() {
        finishFrame();
        glm::dvec3 took = clocks() - before;
        values["milliseconds"].push_back(took.x);
        values["allThreads"].push_back(took.y);
        values["mainThread"].push_back(took.z);
        values["calls"].push_back(drawCounts.calls);
        values["triangles"].push_back(drawCounts.triangles);
        noteFrameLength(took.x / 1000);
    }
    // Of the second half, when the detail has settled.
    Json medians() {
        Json all;
        for (auto& [name, taken] : values) {
            std::vector<double> late(taken.begin() + long(taken.size() / 2), taken.end());
            std::sort(late.begin(), late.end());
            all.set(name, share(late, 0.5));
        }
        all.set("detail", detailLevel());
        return all;
    }

private:
    static glm::dvec3 clocks() {
        return {milliseconds(CLOCK_MONOTONIC), milliseconds(CLOCK_PROCESS_CPUTIME_ID),
                milliseconds(CLOCK_THREAD_CPUTIME_ID)};
    }
    glm::dvec3 before{0};
    std::map<std::string, std::vector<double>> values;
};

// The scenes of the preschool class bring their own.
void layGrating() {
    if (!GameStatic::RasterCNName.empty() && !findOne<RasterManager>()) copy(loadTemplate("host/grating"));
}
PhaseHook laying(Phase::sceneLoaded, 50, layGrating);

void savePicture(const Options& options, float second) {
    std::string path = options.pictures + "/" + toText(second) + ".png";
    if (options.glasses) writeFile(path, encodePng(withEyeViews(readFrame())));
    else saveFrame(path);
}

bool run(const Options& options) {
    Stage stage;
    silenceServer();
    setLogPrinted(LogLevel::warning);
    seedRandom(options.seed);
    bool drawing = !options.pictures.empty() || options.all;
    if (options.detail) fixDetail(*options.detail);
    if (drawing || options.draw)
        openWindow({.width = options.width, .height = options.height, .offscreen = true});
    else resizeWindow(options.width, options.height);
    if (options.draw) suitDetailToMachine();
    auto files = installed() ? addOwnFiles() : addContentSource(projectFiles());
    std::filesystem::path path(options.scene);
    std::shared_ptr<void> single;
    std::string scene = options.scene;
    if (path.extension() == ".scene") {
        single = addContentSource(std::make_shared<SingleFile>(path));
        scene = path.stem();
    }
    showColliders(options.colliders);
    if (options.glasses) watchEyes();

    Script script;
    script.addTaps(options.taps);
    script.addDrags(options.drags);
    script.addAway(options.away);
    script.addKeys(options.keys);
    script.addPad(options.pad);
    const bool headset = scene.find("VR") != scene.npos;
    if (headset) script.addRandomPad(options.seconds, options.seconds + options.play, options.seed);
    else script.addRandomPlay(options.seconds, options.seconds + options.play, options.seed);
    input.feed(PadPlugged{headset || !options.pad.empty()});

    GameStatic::GameTrainDifficulty = options.difficulty.value_or(0);
    if (!options.onStartPage && hostGivesLevel()) levelAsked = options.difficulty;
    GameStatic::IsGameMain = options.onStartPage;
    GameStatic::VRCameraModel = options.eyes;
    GameStatic::InputModel = headset ? InputModel::Gamepad : InputModel::Keyboard;
    GameStatic::ThemeName = ThemeSkin(options.theme);
    for (auto& [key, value] : options.settings) {
        if (const auto number = parseInt(value)) settings().setInt(key, *number);
        else settings().setText(key, value);
    }
    GameStatic::RasterCNName = options.grating;
    PreschoolClassManager::GetInstance().PreschoolClassroomResult.whetherShowGrating =
        !options.grating.empty();
    if (installed()) loadFromPackage(scene);
    else loadScene(scene);
    runFrame(0, false);
    bool opened = sceneName() == scene;

    int frames = opened ? int((options.seconds + options.play) * framesPerSecond) : 0, pictures = 0,
        frame = 0;
    std::vector<double> work;
    DrawMeter meter;
    const auto goOn = [&] { frame++, moveVirtualClock(1.0 / framesPerSecond); };
    for (; frame <= frames && opened && !appQuits(); goOn()) {
        double time = double(frame) / framesPerSecond;
        bool draw = drawing && time >= pictures * options.every - 1e-6;
        script.play(time);
        readDevices();
        if (appPaused()) continue;
        double before = milliseconds(CLOCK_THREAD_CPUTIME_ID);
        if (options.draw) meter.start();
        runFrame(1.0 / framesPerSecond, draw || options.draw);
        if (options.draw) meter.stop();
        else if (!draw) work.push_back(milliseconds(CLOCK_THREAD_CPUTIME_ID) - before);
        if (draw && !options.pictures.empty()) savePicture(options, float(pictures * options.every));
        pictures += draw;
    }
    if (options.glasses && eyesKeptApart()) std::fputs(eyeCompanions().c_str(), stdout);
    endWorld();
    closeWindow();

    std::sort(work.begin(), work.end());
    rusage usage;
    getrusage(RUSAGE_SELF, &usage);
    Json milliseconds, line;
    milliseconds.set("median", share(work, 0.5));
    milliseconds.set("p95", share(work, 0.95));
    milliseconds.set("p99", share(work, 0.99));
    line.set("scene", options.scene);
    line.set("frames", frame);
    line.set("errors", logCounts().errors);
    line.set("warnings", logCounts().warnings);
    if (levelPlayed) line.set("level", *levelPlayed);
    line.set("score", GameStatic::GameTrainScore);
    if (options.draw) line.set("drawn", meter.medians());
    else line.set("milliseconds", milliseconds);
    line.set("peakMegabytes", int(usage.ru_maxrss / 1024));
    std::printf("%s\n", toJson(line).c_str());
    std::fflush(stdout);
    return opened && logCounts().errors == 0;
}

// ---- All scenes, each in a process of its own

struct Run {
    std::string scene;
    FILE* output;
};

pid_t start(Options options, const Run& run) {
    pid_t child = fork();
    if (child) return child;
    dup2(fileno(run.output), 1);
    dup2(fileno(run.output), 2);
    alarm(longestRun);
    options.scene = run.scene;
    if (!options.pictures.empty()) options.pictures += "/" + run.scene;
    try {
        std::exit(::run(options) ? 0 : 1);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "[error] %s\n", error.what());
        std::exit(1);
    }
}

// The first error that it logged or a sanitizer found, or how it ended.
std::string reason(FILE* output, int status) {
    std::rewind(output);
    char line[1000];
    while (std::fgets(line, sizeof line, output)) {
        std::string_view text = line;
        if (text.starts_with("[e") || text.starts_with("SUMMARY: ") ||
            text.find("runtime error: ") != text.npos)
            return std::string(text.substr(0, text.find('\n')));
    }
    if (WIFSIGNALED(status) && WTERMSIG(status) == SIGALRM) return "still not through after 10 minutes";
    return WIFSIGNALED(status) ? "ended by signal " + std::to_string(WTERMSIG(status)) : "failed";
}

bool runAll(const Options& options) {
    std::map<pid_t, Run> running;
    int passed = 0, failed = 0;
    auto finishOne = [&] {
        int status = 0;
        auto done = running.extract(wait(&status));
        if (done.empty()) return;
        Run& run = done.mapped();
        if (status == 0) passed++;
        else failed++, std::printf("%s: %s\n", run.scene.c_str(), reason(run.output, status).c_str());
        std::fflush(stdout);
        std::fclose(run.output);
    };
    for (const auto& config : NativeSceneManager::GetInstance().Configs) {
        if (running.size() >= std::thread::hardware_concurrency()) finishOne();
        Run run{config.SceneName, std::tmpfile()};
        running.emplace(start(options, run), run);
    }
    while (!running.empty()) finishOne();
    std::printf("%d passed, %d failed\n", passed, failed);
    return failed == 0;
}

bool checkAll() {
    auto files = addContentSource(projectFiles());
    const auto problems = checkProject(*projectFiles(), sourceFolder());
    for (const std::string& problem : problems) std::printf("%s\n", problem.c_str());
    return problems.empty();
}
}  // namespace

int main(int count, char** words) {
    keepMemoryLow();
    try {
        Options options = readOptions(count, words);
        return (options.check ? checkAll() : options.all ? runAll(options) : run(options)) ? 0 : 1;
    } catch (const std::exception& error) {
        return std::fprintf(stderr, "look: %s\n\n%s", error.what(), help), 2;
    }
}
