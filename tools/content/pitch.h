#pragma once
// Follows the pitch of a voice, and gives a recorded syllable another one.

#include <functional>
#include <span>
#include <vector>

using Samples = std::vector<float>;  // one channel

struct PitchFrame {
    float hertz;
    float clarity;   // 1: each period is like the one before; near 0: noise
    float loudness;  // of the loudest frame
};
constexpr int pitchStep = 220;  // samples from frame to frame

std::vector<PitchFrame> followPitch(const Samples& samples, float lowest, float highest);

// One syllable, taken apart: the noise of its consonant, then the single beats of the vocal cords.
struct Utterance {
    explicit Utterance(Samples recorded);

    Samples samples;
    std::vector<int> beats;  // where each has its peak; the consonant lies before the first
    float clarity = 0;       // the share of its voice that does not creak

    // Its voice without the consonant, its beats laid out anew: `hertz` is asked from 0 to 1.
    Samples voiced(float seconds, const std::function<float(float)>& hertz) const;
};

// Played `speed` times as fast.
Samples resampled(std::span<const float> samples, double speed);
