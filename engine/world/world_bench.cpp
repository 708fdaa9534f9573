/*
 * Times a frame with ten thousand idle components, with a thousand waiting routines or with a
 * thousand tweens, and the opening of a scene of a thousand objects. Setup stands before the timed
 * loop, and frames run without drawing, so that only the work of the world is measured.
 */
#include <benchmark/benchmark.h>

#include "engine/world/test_world.h"

namespace {
class Idle : public Component {
public:
    int frames = 0;
    void frame() override { frames++; }
    Routine waitOn() {
        for (;;) co_await nextFrame();
    }
    FIELDS(frames)
};

void frames(benchmark::State& state) {
    for (auto _ : state) runFrame(1.0 / 60, false);
}

void objects_10000(benchmark::State& state) {
    openScene("  - A: {}");
    for (int i = 0; i < 10000; i++) makeObject("Idle")->add<Idle>();
    runFrame(0.01, false);
    frames(state);
}

void routines_1000(benchmark::State& state) {
    openScene("  - A: {Idle: {}}");
    // findOne gives the same component every time, so all thousand routines wait on one object.
    for (int i = 0; i < 1000; i++) findOne<Idle>()->waitOn();
    frames(state);
}

void tweens_1000(benchmark::State& state) {
    openScene("  - A: {}");
    for (int i = 0; i < 1000; i++)
        moveTo(*makeObject("Mover"), {5, 5, 0}, 1).loop(-1, true).ease(Ease::InOutSine);
    frames(state);
}

void scene_open_1000(benchmark::State& state) {
    std::string objects = "objects:\n";
    for (int i = 0; i < 1000; i++) {
        std::string number = std::to_string(i);
        objects += "  - Thing" + number + ": {at: [" + number +
                   ", 2.5], tag: Finish, turn: 30, Idle: {frames: " + number + "}}\n";
    }
    auto source = addContentSource(
        std::make_shared<TextSource>(std::map<std::string, std::string>{{"Big.scene", objects}}));
    for (auto _ : state) {
        // Only a request: the opening happens inside runFrame, which from the second round on also
        // ends the previous thousand objects.
        loadScene("Big");
        runFrame(0, false);
    }
}

BENCHMARK(objects_10000)->Unit(benchmark::kMillisecond);
BENCHMARK(routines_1000)->Unit(benchmark::kMillisecond);
BENCHMARK(tweens_1000)->Unit(benchmark::kMillisecond);
BENCHMARK(scene_open_1000)->Unit(benchmark::kMillisecond);
}  // namespace
