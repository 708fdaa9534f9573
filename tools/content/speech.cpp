/*
 * Speaks Mandarin or English and brings all of it to one loudness. speak hands the fields to
 * speakLine, which either voices a single text or calls itself for each entry of `lines`, with its
 * own manner and language as their defaults. The entries of a sequence are levelled one by one as
 * they are joined, a single text at the end by speak. English comes from one flite voice that the
 * whole process shares, so its calls take turns.
 */
#include "tools/content/speech.h"

#include "tools/content/pitch.h"

#include <flite/flite.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <numeric>

extern "C" cst_voice* register_cmu_us_slt(const char* folder);

namespace {

constexpr float speechLevel = 0.13f, highestPeak = 0.89f;
constexpr float englishStretch = 1.25f, englishHertz = 180;  // slowly, for those who learn it
constexpr double betweenLines = 0.6;                         // seconds

float peakOf(const Samples& samples) {
    float peak = 1e-9f;
    for (const float sample : samples) peak = std::max(peak, std::abs(sample));
    return peak;
}

// The mean of what is heard, without the pauses: two voices with the same peaks can be far from equally loud.
float loudnessOf(const Samples& samples) {
    // Power is averaged over stretches of 50 ms, 2205 samples each. Those below a twentieth of the
    // loudest count as pauses and are dropped. There must be at least one sample, or there is no
    // maximum to compare with.
    constexpr size_t stretch = soundRate / 20;
    std::vector<double> powers;
    for (size_t i = 0; i < samples.size(); ++i) {
        if (i % stretch == 0) powers.push_back(1e-12);
        powers.back() += samples[i] * samples[i] / double(stretch);
    }
    // The limit is worked out once, in the capture, before erasing starts to move the values.
    std::erase_if(powers, [soft = std::ranges::max(powers) / 20](double power) { return power < soft; });
    return float(std::sqrt(std::accumulate(powers.begin(), powers.end(), 0.0) / double(powers.size())));
}

Sound speakLine(Fields& entry, Manner manner, std::string language) {
    // What the entry leaves out comes from the caller, so a line within `lines` inherits speed and
    // pitch from the entry around it.
    manner = {entry.number("speed", manner.speed), entry.number("pitch", manner.pitch)};
    if (manner.speed < 0.5f || manner.speed > 2) throw entry.error("speed", "is from 0.5 to 2");
    if (manner.pitch < 20 || manner.pitch > 100) throw entry.error("pitch", "is from 20 to 100");
    language = entry.text("language", language);
    if (language != "cmn" && language != "en") throw entry.error("language", "is cmn or en");
    if (!entry.has("lines")) {
        const std::string text = entry.text("say");
        return language == "en" ? speakEnglish(text, manner) : speakMandarin(readingOf(entry, text), manner);
    }
    Sound all;
    for (Fields& line : entry.list("lines")) {
        // After a line that ends at 1.5 s the next starts at 2.1 s, unless it names a time of its
        // own. The first starts at 0.
        const double at = line.number("at", all.samples.empty() ? 0 : float(all.seconds() + betweenLines));
        if (at < all.seconds())
            throw line.error("at", "the line before lasts until " + std::to_string(all.seconds()));
        // Levelled before joining, so that a Mandarin and an English voice in one dialogue are
        // equally loud.
        const Sound own = levelled(speakLine(line, manner, language));
        line.finish();
        // Fills the gap up to `at` with silence. The check above keeps this from cutting into the
        // line before.
        all.samples.resize(size_t(at * soundRate));
        all.samples.insert(all.samples.end(), own.samples.begin(), own.samples.end());
    }
    return all;
}

}  // namespace

Sound speakEnglish(const std::string& text, Manner manner) {
    // Guards the features of the shared voice and the random seed, both of which are set anew for
    // each call.
    static std::mutex busy;
    const std::lock_guard one(busy);
    // flite must be initialised before a voice is registered; the comma keeps that order, and the
    // static makes both happen once.
    static cst_voice* const voice = (flite_init(), register_cmu_us_slt(nullptr));
    // Speed 1 stretches by 1.25 and speed 0.5 by 2.5. Pitch 50 means 180 Hz; 100 gives about 295
    // Hz and 20 about 134 Hz.
    flite_feat_set_float(voice->features, "duration_stretch", englishStretch / manner.speed);
    flite_feat_set_float(voice->features, "int_f0_target_mean",
                         englishHertz * std::exp2((manner.pitch - 50) / 70));
    std::srand(1);  // its breath is random, and a line should come out the same each time
    cst_wave* wave = flite_text_to_wave(text.c_str(), voice);
    Samples samples(wave->samples, wave->samples + wave->num_samples);
    for (float& sample : samples) sample /= 32768;
    // It breathes for a quarter of a second before it speaks.
    const auto start = std::ranges::find_if(samples, [](float sample) { return std::abs(sample) > 0.01f; });
    // Leaves up to a twelfth of a second before the first clear sound, so that a soft consonant
    // isn't cut off.
    samples.erase(samples.begin(),
                  start - std::min<ptrdiff_t>(start - samples.begin(), wave->sample_rate / 12));
    // Source samples per output sample: a wave of 16000 Hz gives about 0.36. Read here because the
    // wave is freed on the next line.
    const double speed = double(wave->sample_rate) / soundRate;
    delete_wave(wave);
    return {1, resampled(samples, speed)};
}

Line readingOf(Fields& entry, const std::string& text) {
    const std::string given = entry.text("pinyin", text);
    try {
        return readLine(given);
    } catch (const std::runtime_error& mistake) {
        // Thrown again through the entry, so that the message belongs to the content that holds
        // the mistake.
        throw entry.error(given + ": " + mistake.what());
    }
}

Sound levelled(Sound speech, float volume) {
    // Comes first, so that the loudness and the peak are those of what is kept.
    trimSilence(speech);
    const float gain =
        std::min(speechLevel / loudnessOf(speech.samples), highestPeak / peakOf(speech.samples));
    for (float& sample : speech.samples) sample *= gain * volume;
    return speech;
}

Sound speak(Fields& speech, float volume) {
    Sound sound = speakLine(speech, {}, "cmn");
    if (!speech.has("lines")) return levelled(std::move(sound), volume);
    for (float& sample : sound.samples) sample *= volume;  // untrimmed: its lines keep their times
    return sound;
}
