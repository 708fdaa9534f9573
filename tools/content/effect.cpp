/*
 * Builds a sound effect from parts that are added into one growing row of samples. Each part is
 * read and checked in full first; then its notes sound one by one, either as overtones of a voice
 * or as filtered noise, both shaped by the same envelope. The room comes last, as its echoes are
 * made from the finished mix.
 */
#include "tools/content/sound.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <random>

namespace {

constexpr float pi = float(M_PI);

// What a struck or blown thing sounds like: overtones, each with its strength and how much faster it dies
// away.
struct Overtone {
    float ratio, strength, fading;
};
// "noise" is missing here on purpose of the lookup: addPart sends it to addNoise, and addTone
// finds any other voice with `at`, after addPart has checked the name.
const std::map<std::string, std::vector<Overtone>> voices{
    {"pure", {{1, 1, 1}}},
    {"soft", {{1, 1, 1}, {2, 0.22f, 1.5f}, {3, 0.1f, 2.2f}}},
    {"bell", {{1, 1, 1}, {2, 0.45f, 1.4f}, {3.01f, 0.22f, 2.2f}, {4.17f, 0.2f, 3.2f}, {5.43f, 0.1f, 4.5f}}},
    {"glass", {{1, 1, 1}, {2.76f, 0.32f, 2.4f}, {5.4f, 0.14f, 4.5f}}},
    {"wood", {{1, 1, 1}, {3.93f, 0.3f, 4.5f}, {9.2f, 0.1f, 10}}},
    {"reed", {{1, 1, 1}, {2, 0.35f, 1}, {3, 0.3f, 1.1f}, {4, 0.12f, 1.2f}, {5, 0.1f, 1.3f}}},
};

struct Part {
    std::string voice;
    std::string shape;
    float at, length, attack, volume;
    float wobble, wobbleRate;
    float sharpness;
};

// A strike falls to exp(-5), under one percent, by its end when `fading` is 1, and its last 12
// milliseconds run to zero to avoid a click. A hold fades over its last quarter. A swell follows
// half a sine wave and ignores the attack.
float envelope(const Part& part, float t, float fading) {
    const float rise = std::min(1.f, t / part.attack);
    const float left = std::min(1.f, (part.length - t) / 0.012f);
    if (part.shape == "hold") return rise * std::min(1.f, (part.length - t) / (part.length * 0.25f));
    if (part.shape == "swell") return std::pow(std::sin(pi * t / part.length), 1.5f);
    return rise * left * std::exp(-5 * fading * t / part.length);
}

// Pitch runs from `from` to `to`, evenly to the ear.
float glide(float from, float to, float t) { return from * std::pow(to / from, t); }

void addTone(std::vector<float>& out, const Part& part, float from, float to, float late) {
    const size_t start = size_t((part.at + late) * soundRate);
    const size_t count = size_t(part.length * soundRate);
    // Only ever grows the row, and samples are added to what is there, so parts may overlap in any
    // order.
    out.resize(std::max(out.size(), start + count));
    for (const auto& overtone : voices.at(part.voice)) {
        double phase = 0;
        for (size_t i = 0; i < count; ++i) {
            const float t = float(i) / soundRate;
            const float bend = 1 + part.wobble * std::sin(2 * pi * part.wobbleRate * t);
            const float pitch = glide(from, to, t / part.length) * overtone.ratio * bend;
            // The phase is summed up step by step because the pitch changes on the way;
            // multiplying the current pitch by the time would bend it wrongly.
            phase += pitch / soundRate;
            // Overtones near half the sample rate or above would fold back as false low tones, so
            // they are left silent.
            if (pitch < soundRate * 0.4f)
                out[start + i] += part.volume * overtone.strength * envelope(part, t, overtone.fading) *
                                  float(std::sin(2 * M_PI * phase));
        }
    }
}

// Noise through a band filter that moves from one pitch to another, its hiss taken off.
void addNoise(std::vector<float>& out, const Part& part, float from, float to) {
    const size_t start = size_t(part.at * soundRate);
    const size_t count = size_t(part.length * soundRate);
    out.resize(std::max(out.size(), start + count));
    // A fixed seed, so the same effect gives the same samples each time.
    std::mt19937 random(7);
    float low = 0, band = 0, smooth = 0;
    for (size_t i = 0; i < count; ++i) {
        const float t = float(i) / soundRate;
        // `f` grows with the pitch, and a filter of this form runs away when it gets too large,
        // hence the cap at 7000.
        const float f = 2 * std::sin(pi * std::min(glide(from, to, t / part.length), 7000.f) / soundRate);
        const float noise = float(random()) / 2147483648.f - 1;
        // `low` moves first, with the band of the sample before, and `band` then uses the new
        // `low`. A higher sharpness damps the band less and makes it narrower.
        low += f * band;
        band += f * (noise - low - band / part.sharpness);
        smooth += std::min(1.f, 1.6f * f) * (band - smooth);
        out[start + i] += part.volume * smooth * envelope(part, t, 1);
    }
}

float pitchOf(Fields& part, const std::string& text) {
    // Note names come first; any other text must be a number to its last character.
    if (const int key = keyOf(text); key >= 0) return frequency(key);
    char* end;
    const float pitch = std::strtof(text.c_str(), &end);
    if (*end || pitch < 20 || pitch > 16000)
        throw part.error("\"" + text + "\" is no note like C5, nor a pitch from 20 to 16000");
    return pitch;
}

void addPart(std::vector<float>& out, Fields& fields) {
    Part part;
    part.voice = fields.text("voice", "soft");
    part.shape = fields.text("shape", "strike");
    part.at = fields.number("at", 0);
    part.length = fields.number("length", 0.3f);
    // The envelope divides by the attack, so it may not be 0.
    part.attack = std::max(fields.number("attack", 0.003f), 0.001f);
    part.volume = fields.number("volume", 1);
    const auto wobble = fields.pair("wobble", {0, 6});
    part.wobble = wobble.x;
    part.wobbleRate = wobble.y;
    part.sharpness = std::clamp(fields.number("sharpness", 1), 0.5f, 40.f);
    const float strum = fields.number("strum", 0);
    const auto notes = fields.texts("note");
    const auto to = fields.text("to");
    if (part.length <= 0 || part.length > 10 || part.at < 0 || part.at > 10 || strum < 0 || strum > 2)
        throw fields.error("\"at\" and \"length\" are seconds, up to 10");
    if (part.shape != "strike" && part.shape != "hold" && part.shape != "swell")
        throw fields.error("shape", "is strike, hold or swell");
    if (notes.empty()) throw fields.error("has no \"note\"");
    if (part.voice != "noise" && !voices.count(part.voice))
        throw fields.error("voice", "no voice is called \"" + part.voice + "\"");
    // The remaining work can still throw for a wrong note, but it asks for no further field.
    fields.finish();
    for (size_t i = 0; i < notes.size(); ++i) {
        const float from = pitchOf(fields, notes[i]);
        const float end = to.empty() ? from : pitchOf(fields, to);
        if (part.voice == "noise") addNoise(out, part, from, end);
        else addTone(out, part, from, end, strum * i);
    }
}

// A small friendly room: four echoes that feed themselves, smeared by two more.
void addRoom(std::vector<float>& out, float amount) {
    // Space for the echoes to die away after the last part.
    out.resize(out.size() + size_t(0.6f * soundRate));
    std::vector<float> wet(out.size());
    for (const size_t delay : {1310, 1511, 1733, 1867}) {
        std::vector<float> echo(out.size());
        float dull = 0;
        for (size_t i = delay; i < out.size(); ++i) {
            // Each round trip loses some of its high tones and keeps 0.72 of the rest, so the echo
            // grows duller and dies out. The unequal delays keep the four from falling together.
            dull += 0.6f * (echo[i - delay] - dull);
            echo[i] = out[i - delay] + 0.72f * dull;
            wet[i] += echo[i] / 4;
        }
    }
    for (const size_t delay : {241, 557}) {
        std::vector<float> smeared(out.size());
        // Spreads each echo in time while leaving the balance of high and low tones as it was.
        // Before the delay has passed there is nothing to look back to.
        for (size_t i = 0; i < out.size(); ++i)
            smeared[i] = i < delay ? -0.6f * wet[i] : wet[i - delay] + 0.6f * (smeared[i - delay] - wet[i]);
        wet = std::move(smeared);
    }
    for (size_t i = 0; i < out.size(); ++i) out[i] += amount * wet[i];
}

}  // namespace

Sound makeEffect(Fields& effect) {
    Sound sound;
    for (auto& part : effect.list("parts")) addPart(sound.samples, part);
    // A room of 0 also leaves out the added tail.
    if (const float room = effect.number("room", 0.12f); room > 0) addRoom(sound.samples, room);
    return sound;
}
