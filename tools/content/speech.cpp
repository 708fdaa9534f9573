#include "tools/content/sound.h"

#include <espeak-ng/speak_lib.h>

#include <stdexcept>

namespace {

std::vector<float>* heard;

int hear(short* samples, int count, espeak_EVENT*) {
    for (int i = 0; samples && i < count; ++i) heard->push_back(samples[i] / 32768.f);
    return 0;
}

// From the speaker's own rate to that of all sounds, along straight lines.
std::vector<float> resampled(const std::vector<float>& samples, int rate) {
    std::vector<float> out(samples.size() * soundRate / rate);
    for (size_t i = 0; i < out.size(); ++i) {
        const double at = double(i) * rate / soundRate;
        const size_t left = size_t(at);
        const float next = left + 1 < samples.size() ? samples[left + 1] : 0;
        out[i] = samples[left] + float(at - left) * (next - samples[left]);
    }
    return out;
}

}  // namespace

Sound speak(Fields& speech) {
    static const int rate = espeak_Initialize(AUDIO_OUTPUT_SYNCHRONOUS, 0, nullptr, 0);
    if (rate <= 0) throw std::runtime_error("espeak-ng does not start");
    const auto text = speech.text("say");
    const auto language = speech.text("language", "cmn");
    if (espeak_SetVoiceByName(language.c_str()) != EE_OK)
        throw speech.error("language", "nobody speaks \"" + language + "\"");
    espeak_SetParameter(espeakRATE, int(speech.number("speed", 150)), 0);
    espeak_SetParameter(espeakPITCH, int(speech.number("pitch", 62)), 0);
    espeak_SetParameter(espeakRANGE, 60, 0);
    std::vector<float> samples;
    heard = &samples;
    espeak_SetSynthCallback(hear);
    espeak_Synth(text.c_str(), text.size() + 1, 0, POS_CHARACTER, 0, espeakCHARS_UTF8, nullptr, nullptr);
    espeak_Synchronize();
    return {1, resampled(samples, rate)};
}
