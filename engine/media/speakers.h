#pragma once
// What makes sounds heard, on a thread of its own: the main thread only leaves messages, and everything is
// decoded here. It knows no pauses and no jumps: a source ends a voice and starts another at the right place.
#include <cstdint>
#include <memory>
#include <string>

struct SoundFile {
    const std::string name, path;
    const float length;   // seconds
    uint32_t buffer = 0;  // of short sounds: all of it, decoded; for the speakers' thread alone

    SoundFile(std::string name, std::string path, float length)
        : name(std::move(name)), path(std::move(path)), length(length) {}
    SoundFile(const SoundFile&) = delete;
    ~SoundFile();
};

namespace speakers {
struct Tone {
    float gain = 1, speed = 1;
    bool loop = false;
    bool operator==(const Tone&) const = default;
};

void open();
void setVolume(float volume);
void load(const std::shared_ptr<SoundFile>& file);  // so that it is heard at once when it is played
void finishLoading();

uint64_t play(const std::shared_ptr<SoundFile>& file, double position, const Tone& tone);  // 0 while not open
void change(uint64_t voice, const Tone& tone);
void stop(uint64_t voice);
}  // namespace speakers
