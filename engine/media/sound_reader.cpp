#include "engine/media/sound_reader.h"

#include <mpg123.h>

#include <algorithm>
#include <cmath>

// An .mp3 need not say how long it is, and one that was joined from several says too little. libsndfile
// guesses and stops there, so these are read through for their true length.
SoundReader::SoundReader(const std::string& path) {
    SF_INFO info{};
    file = sf_open(path.c_str(), SFM_READ, &info);
    if (!file) {
        error = sf_strerror(nullptr);
        return;
    }
    rate = info.samplerate, channels = info.channels, frames = info.frames;
    if ((info.format & SF_FORMAT_TYPEMASK) != SF_FORMAT_MPEG) return;
    mp3 = mpg123_new(nullptr, nullptr);
    mpg123_param(mp3, MPG123_ADD_FLAGS, MPG123_QUIET, 0);
    mpg123_format_none(mp3);
    mpg123_format(mp3, rate, channels, MPG123_ENC_SIGNED_16);
    mpg123_open(mp3, path.c_str());
    mpg123_scan(mp3);
    frames = mpg123_length(mp3);
    if (frames <= 0) error = mpg123_strerror(mp3);
}

SoundReader::~SoundReader() {
    if (mp3) mpg123_delete(mp3);
    if (file) sf_close(file);
}

void SoundReader::seek(int64_t frame) {
    frame = std::min(frame, frames);
    if (mp3) mpg123_seek(mp3, frame, SEEK_SET);
    else sf_seek(file, frame, SEEK_SET);
}

int64_t SoundReader::read(short* to, int64_t most) {
    if (!mp3) {  // where the file has floats, sf_readf_short would give silence
        samples.resize(size_t(most * channels));
        const int64_t frames = sf_readf_float(file, samples.data(), most);
        std::transform(samples.begin(), samples.begin() + frames * channels, to,
                       [](float one) { return short(std::lrint(std::clamp(one, -1.f, 1.f) * 32767)); });
        return frames;
    }
    size_t frame = sizeof(short) * channels, done = 0;
    while (mpg123_read(mp3, to, size_t(most) * frame, &done) == MPG123_NEW_FORMAT && done == 0) {
    }
    return int64_t(done / frame);
}
