// What a busy screen costs before anything reaches the graphics card.
#include <benchmark/benchmark.h>

#include "engine/base/random.h"
#include "engine/device/window.h"
#include "engine/draw/camera.h"
#include "engine/draw/sprite.h"
#include "engine/world/test_world.h"

namespace {
std::vector<Picture> picturesFor(int count) {
    std::vector<Picture> all;
    for (int i = 0; i < count; i++) all.push_back(Picture::fromPixels(Pixels(256, 256)));
    return all;
}

// 10,000 moving, turning, tinted sprites from 50 pictures, from the scene to filled buffers.
void sprites_10000(benchmark::State& state) {
    resizeWindow(1920, 1080);
    openScene("  - Camera: {at: [0, 0, -10], Camera: {}}");
    std::vector<Picture> pictures = picturesFor(50);
    std::vector<Ref<Sprite>> sprites;
    for (int i = 0; i < 10000; i++) {
        Sprite& sprite = makeObject("Sprite")->add<Sprite>();
        sprite.picture = pictures[size_t(randomInt(0, 50))];
        sprite.order = randomInt(0, 20);
        sprites.push_back(sprite);
    }
    Painter painter;
    Camera& camera = *findOne<Camera>();
    int frame = 0;
    for (auto _ : state) {
        state.PauseTiming();  // the game's part
        frame++;
        for (size_t i = 0; i < sprites.size(); i++) {
            Object& object = sprites[i]->object();
            object.setLocalPosition({float(i % 100) * 0.1f, float(i / 100) * 0.1f + float(frame % 10), 0});
            object.setLocalAngles({0, 0, float(frame + int(i))});
            sprites[i]->color = {1, float(i % 10) / 10, 1, 1};
        }
        state.ResumeTiming();
        painter.begin(camera.view());
        paintThings(painter, camera);
        painter.arrange();
    }
    state.counters["calls"] = painter.drawCalls();
    endWorld();
}
BENCHMARK(sprites_10000)->Unit(benchmark::kMillisecond);

// 300 texts that are different in every frame.
void texts_300(benchmark::State& state) {
    resizeWindow(1920, 1080);
    std::vector<TextLayout> texts(300);
    Painter painter;
    int number = 0;
    for (auto _ : state) {
        painter.begin(View::ofPixels({1920, 1080}));
        for (TextLayout& text : texts) {
            text.set("得分 " + std::to_string(number++ * 7919 % 1000000), {.size = 40, .outline = 4});
            painter.text(text, {number % 1900, number % 1000});
        }
        painter.arrange();
    }
    state.counters["calls"] = painter.drawCalls();
}
BENCHMARK(texts_300)->Unit(benchmark::kMillisecond);
}  // namespace
