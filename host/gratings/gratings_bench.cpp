/*
 * Measures the processor's share of drawing a grating: a step of the world, then collecting and
 * arranging what its canvases draw. Each case names a grating of another sort, waits until its
 * pictures have loaded, and only then starts the timed loop.
 */
#include <benchmark/benchmark.h>

#include <thread>

#include "core/state/game_static.h"
#include "core/web/https_config.h"
#include "engine/device/window.h"
#include "engine/world/project_files.h"
#include "engine/world/test_world.h"
#include "host/gratings/raster_manager.h"

// A frame that shows nothing but a grating, before anything reaches the graphics card.
static void grating(benchmark::State& state, const char* name) {
    setLogPrinted(LogLevel::error);
    resizeWindow(1920, 1080);
    auto files = addContentSource(std::make_shared<ProjectFiles>("."));
    HttpsConfig::ResourceUrl = HttpsConfig::FallbackUrl =
        "file://" + contentFolder() + "/../media/VistaCoachPlus";
    GameStatic::RasterCNName = name;
    openScene("  - Grating: {use: host/grating}\n");
    // Pictures load in real time, so the wait sleeps between frames and lets very little simulated
    // time pass.
    auto shows = [] {
        for (auto& image : findAll<Image>())
            if (image->on() && image->picture) return true;
        return false;
    };
    while (!shows()) runFrame(0.001, false), std::this_thread::sleep_for(std::chrono::milliseconds(1));
    Painter painter;
    for (auto _ : state) {
        // A normal frame's time, so that the movement is part of the measurement.
        runFrame(1.0 / 60, false);
        painter.begin(View::ofPixels(screenSize()));
        for (auto& canvas : shownCanvases()) drawCanvas(*canvas, painter);
        painter.arrange();
    }
    // The next case needs to open its scene in a fresh world.
    endWorld();
}
BENCHMARK_CAPTURE(grating, runs, "中斜条黑白光栅向左运动慢")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(grating, turns, "大棋盘黑白光栅顺时针旋转切换慢")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(grating, changes, "光球红黑白光栅大小切换快")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(grating, animation, "黑白水波动画")->Unit(benchmark::kMillisecond);
