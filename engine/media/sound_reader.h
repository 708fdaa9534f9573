#pragma once
// Decodes a sound file.
#include <sndfile.h>

#include <cstdint>
#include <string>
#include <vector>

class SoundReader {
public:
    explicit SoundReader(const std::string& path);
    SoundReader(const SoundReader&) = delete;
    ~SoundReader();

    std::string error;  // empty for a good file
    int rate = 1, channels = 0;
    int64_t frames = 0;

    void seek(int64_t frame);
    int64_t read(short* to, int64_t most);  // frames; 0 at the end

private:
    SNDFILE* file = nullptr;
    struct mpg123_handle_struct* mp3 = nullptr;
    std::vector<float> samples;
};
