/*
 * Times whole frames of one small game under two scene names. The name GameVR contains VR and so
 * brings up the headset's split view, while Game is drawn plainly; the difference is what the
 * second eye and the rig cost. Setting up and a first frame stay outside the timed loop.
 */
#include <benchmark/benchmark.h>

#include "engine/device/window.h"
#include "engine/draw/sprite.h"
#include "engine/world/project_files.h"
#include "engine/world/test_world.h"

// A game with 300 moving pictures and its pages, drawn in full.
static void showGame(benchmark::State& state, const char* scene) {
    if (!windowOpen()) openWindow({.width = 1920, .height = 1080, .offscreen = true});
    auto project = addContentSource(std::make_shared<ProjectFiles>("."));
    std::string file = R"(objects:
  - Main Camera: {at: [0, 0, -10], Camera: {}}
  - Canvas: {Canvas: {}, children: [Page: {use: ui/play-page}]}
)";
    auto files = addContentSource(std::make_shared<TextSource>(
        std::map<std::string, std::string>{{"Game.scene", file}, {"GameVR.scene", file}}));
    loadScene(scene);
    runFrame(0, false);
    std::vector<Ref<Object>> stars;
    for (int i = 0; i < 300; i++) {
        stars.push_back(makeObject("Star"));
        stars.back()->add<Sprite>().picture = findPicture(i % 2 ? "emoji/star" : "emoji/comet");
    }
    // A clock of its own, 0.01 a frame however long drawing takes, so both views go through the
    // same series of positions.
    float time = 0;
    auto frame = [&] {
        time += 0.01f;
        for (size_t i = 0; i < stars.size(); i++)
            stars[i]->setPosition(Vec3(8 * std::sin(time + float(i)), 4 * std::cos(time * 2 + float(i)), 0));
        runFrame(1.0 / 60);
    };
    frame();  // all pictures are read
    for (auto _ : state) frame();
    // The next benchmark has to start without these stars.
    endWorld();
}

static void plain_view(benchmark::State& state) { showGame(state, "Game"); }
static void split_view(benchmark::State& state) { showGame(state, "GameVR"); }
BENCHMARK(plain_view)->Unit(benchmark::kMillisecond);
BENCHMARK(split_view)->Unit(benchmark::kMillisecond);
