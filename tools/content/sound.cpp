/*
 * Turns described sounds into samples of matching loudness, and moves samples to and from files
 * through libsndfile. makeSound picks speech, music or an effect by the fields that are present.
 * Speech comes back already levelled; the others pass through setLoudness, after trimSilence
 * unless they loop. madeSound looks up a finished sound by name and loads it with readSound.
 */
#include "tools/content/sound.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <filesystem>

namespace {
constexpr float effectLevel = 0.14f, musicLevel = 0.055f;
// Seconds over which a short sound and a piece of music are heard as loud.
constexpr float blink = 0.05f, phrase = 4;
}  // namespace

// Key 69 is 440 Hz and 12 keys double it, so key 81 is 880 Hz.
float frequency(int key) { return 440 * std::exp2((key - 69) / 12.f); }

// For "F#4" the letter gives 5, the sharp makes it 6, and octave 4 adds 12 * 5, which is 66. A
// flat may step below its octave: "Cb4" is 59.
int keyOf(const std::string& note) {
    static const int steps[] = {9, 11, 0, 2, 4, 5, 7};  // A to G
    if (note.size() < 2 || note[0] < 'A' || note[0] > 'G') return -1;
    size_t at = 1;
    int key = steps[note[0] - 'A'];
    if (note[at] == '#' || note[at] == 'b') key += note[at++] == '#' ? 1 : -1;
    // Exactly one digit must be left, so "C", "C10" and "C-1" are all refused.
    if (at + 1 != note.size() || note[at] < '0' || note[at] > '9') return -1;
    return key + 12 * (note[at] - '0' + 1);
}

// Measures the root mean square of one window after another, with the low tones reduced, and
// scales the whole sound by the loudest window. One gain for all samples leaves the dynamics
// within the sound as they were.
void setLoudness(Sound& sound, float level, float seconds, float volume) {
    constexpr float highest = 0.89f;
    const size_t window = size_t(soundRate * seconds);
    // Low tones sound weaker than they measure, on small speakers above all.
    const float keep = std::exp(-2 * float(M_PI) * 250 / soundRate);
    float low = 0, loudest = 1e-9f, peak = 1e-9f;
    double power = 0;
    size_t count = 0;
    // Steps by whole frames; the channels are averaged for loudness, but each counts for the peak.
    for (size_t i = 0; i < sound.samples.size(); i += sound.channels) {
        float middle = 0;
        for (int c = 0; c < sound.channels; ++c) {
            middle += sound.samples[i + c] / sound.channels;
            peak = std::max(peak, std::abs(sound.samples[i + c]));
        }
        // A one-pole low-pass at 250 Hz. Taking away 70 percent of its output leaves deep tones
        // with about a third of their amplitude, while high ones hardly change.
        low = middle + (low - middle) * keep;
        const float heard = middle - 0.7f * low;
        power += heard * heard;
        if (++count == window || i + sound.channels >= sound.samples.size()) {
            // The last window may be cut short but is still divided by the full length, so a brief
            // rest at the end can't pass for the loudest stretch.
            loudest = std::max(loudest, float(std::sqrt(power / window)));
            power = 0;
            count = 0;
        }
    }
    // The smaller gain wins: a sound with one sharp peak stays below its level rather than going
    // over `highest`. The tiny starting values of loudest and peak avoid a division by zero for
    // pure silence.
    const float gain = std::min(level / loudest, highest / peak) * volume;
    for (auto& sample : sound.samples) sample *= gain;
}

// Cuts the quiet start and end, but keeps up to 10 ms after the last loud sample and fades them
// out, so that the end doesn't click.
void trimSilence(Sound& sound) {
    constexpr float silence = 0.0015f;
    constexpr size_t fade = soundRate / 100;
    const auto loud = [](float sample) { return std::abs(sample) > silence; };
    const auto first = std::find_if(sound.samples.begin(), sound.samples.end(), loud) - sound.samples.begin();
    const auto last =
        std::find_if(sound.samples.rbegin(), sound.samples.rend(), loud).base() - sound.samples.begin();
    // Rounded down to the start of a frame; an odd offset in stereo would swap left and right.
    const size_t from = first / sound.channels * sound.channels;
    const size_t to = std::min(sound.samples.size(), (last / sound.channels + fade) * sound.channels);
    // When nothing is loud, first is the size and last is 0, and the sound stays as it is.
    if (first >= last) return;
    sound.samples = {sound.samples.begin() + from, sound.samples.begin() + to};
    // Counts back from the end: the very last sample is multiplied by 0, earlier ones by more and
    // more. A sound shorter than the fade is faded over its whole length.
    for (size_t i = 0; i < std::min(fade * sound.channels, sound.samples.size()); ++i)
        sound.samples[sound.samples.size() - 1 - i] *= float(i) / (fade * sound.channels);
}

void writeSound(const Sound& sound, const std::string& path) {
    const int format = path.ends_with(".ogg")   ? SF_FORMAT_OGG | SF_FORMAT_VORBIS
                       : path.ends_with(".mp3") ? SF_FORMAT_MPEG | SF_FORMAT_MPEG_LAYER_III
                                                : SF_FORMAT_WAV | SF_FORMAT_PCM_16;
    SF_INFO info{};
    info.samplerate = soundRate;
    info.channels = sound.channels;
    info.format = format;
    // Written beside the target and renamed at the end, so a failed write leaves an earlier file
    // at `path` untouched.
    const auto aside = path + ".new";
    auto* file = sf_open(aside.c_str(), SFM_WRITE, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    double quality = 0.4;
    sf_command(file, SFC_SET_VBR_ENCODING_QUALITY, &quality, sizeof quality);
    // In small pieces: the Vorbis encoder keeps each piece on its stack.
    constexpr size_t piece = 4096;
    size_t done = 0;
    while (done < sound.frames()) {
        const auto wanted = sf_count_t(std::min(piece, sound.frames() - done));
        if (sf_writef_float(file, sound.samples.data() + done * sound.channels, wanted) != wanted) {
            sf_close(file);
            throw std::runtime_error(path + ": cannot be written");
        }
        done += wanted;
    }
    // Closing can still write out what was held back, so its result counts as well, and the rename
    // has to wait for it.
    if (sf_close(file)) throw std::runtime_error(path + ": cannot be written");
    std::filesystem::rename(aside, path);
}

Sound readSound(const std::string& path) {
    SF_INFO info{};
    auto* file = sf_open(path.c_str(), SFM_READ, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    Sound sound{info.channels, std::vector<float>(size_t(info.frames) * info.channels)};
    const auto read = sf_readf_float(file, sound.samples.data(), info.frames);
    sf_close(file);
    // Fewer frames may be decoded than the header promised; the rest would be silence at the end.
    sound.samples.resize(size_t(read) * info.channels);
    return sound;
}

// Takes the frame count and the rate from opening the file, without reading samples. It divides by
// the file's own rate, not by soundRate.
double secondsOf(const std::string& path) {
    SF_INFO info{};
    auto* file = sf_open(path.c_str(), SFM_READ, &info);
    if (!file) throw std::runtime_error(path + ": " + sf_strerror(nullptr));
    sf_close(file);
    return double(info.frames) / info.samplerate;
}

Sound madeSound(Fields& fields, const std::string& key, const std::string& content) {
    const std::string name = fields.text(key);
    // The order matters: if a name exists with several endings, .ogg wins over .wav, and .wav over
    // .mp3.
    for (const char* ending : {".ogg", ".wav", ".mp3"})
        if (const auto file = content + "/sounds/" + name + ending; std::filesystem::exists(file))
            return readSound(file);
    throw fields.error(key, "there is no sound \"" + name + "\"");
}

Sound makeSound(Fields& fields) {
    const float volume = fields.number("volume", 1);
    if (fields.has("say") || fields.has("pinyin") || fields.has("lines")) {
        Sound speech = speak(fields, volume);
        fields.finish();
        return speech;
    }
    const bool music = fields.has("tracks");
    // Music loops unless told otherwise. With another value for `loop` it is trimmed and levelled
    // like an effect.
    const bool loop = music && fields.text("loop", "yes") == "yes";
    Sound sound = music ? makeMusic(fields) : makeEffect(fields);
    fields.finish();
    if (loop) {
        // Not trimmed, because cutting or fading the ends would be heard at each repeat.
        setLoudness(sound, musicLevel, phrase, volume);
    } else {
        trimSilence(sound);
        setLoudness(sound, effectLevel, blink, volume);
    }
    return sound;
}
