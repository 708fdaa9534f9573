#include <benchmark/benchmark.h>
#include <sndfile.h>

#include <cstdlib>
#include <thread>

#include "engine/base/files.h"
#include "engine/media/sound.h"
#include "engine/world/test_world.h"

// What 64 sounds at once, all changing in volume and pitch, cost the main thread in a frame.
static void sounds_64(benchmark::State& state) {
    setenv("ALSOFT_DRIVERS", "null", 0);
    std::string path = "/tmp/sounds_64.wav";
    SF_INFO info{.samplerate = 44100, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
    SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
    std::vector<short> samples(2 * 44100 * 3);
    sf_writef_short(file, samples.data(), 44100 * 3);
    sf_close(file);

    openSpeakers();
    openScene("  - Radio: {SoundSource: {}}");
    auto radio = findOne<SoundSource>();
    Sound sound{std::make_shared<SoundFile>("test", path, 3.0f)};
    int frame = 0;
    for (auto _ : state) {
        if (frame++ % 60 == 0) {
            radio->stop();
            for (int i = 0; i < 64; i++) radio->playOnce(sound, 0.5f, 0.9f + i * 0.003f);
        }
        radio->volume = 0.5f + 0.005f * (frame % 60);
        radio->pitch = 1 + 0.001f * (frame % 60);
        runFrame(1.0 / 60, false);
        state.PauseTiming();
        std::this_thread::sleep_for(
            std::chrono::milliseconds(2));  // the speakers' thread gets its turn, as it does between frames
        state.ResumeTiming();
    }
    deleteFile(path);
}
BENCHMARK(sounds_64)->Unit(benchmark::kMillisecond)->Iterations(600);
