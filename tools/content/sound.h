#pragma once

#include "tools/content/content_file.h"

#include <string>
#include <vector>

constexpr int soundRate = 44100;

struct Sound {
    int channels = 1;
    std::vector<float> samples;  // channels interleaved

    size_t frames() const { return samples.size() / channels; }
    double seconds() const { return double(frames()) / soundRate; }
};

// Bells, drums, whistles and noises put together from a few parameters.
Sound makeEffect(Fields& effect);

// Notes played by the instruments of the General MIDI sound font: a loop without a gap, or a short tune.
Sound makeMusic(Fields& music);

// A line of Mandarin or English, or several at their times.
Sound speak(Fields& speech, float volume = 1);

// Whichever of them is described, as loud as all of its kind.
Sound makeSound(Fields& sound);

// The one that this field names, from the folder of made content.
Sound madeSound(Fields& fields, const std::string& key, const std::string& content);

// Brings the loudest stretch of `seconds` to the same level for every sound of a kind, times `volume`,
// without clipping.
void setLoudness(Sound& sound, float level, float seconds, float volume);
void trimSilence(Sound& sound);

float frequency(int key);
int keyOf(const std::string& note);  // "C4" is 60, "F#4" and "Gb4" are 66; -1 if it is no note

void writeSound(const Sound& sound, const std::string& path);  // .wav, .ogg or .mp3
Sound readSound(const std::string& path);
double secondsOf(const std::string& path);
