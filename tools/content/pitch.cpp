/*
 * Finds the pitch of a recorded voice and lets a syllable be spoken again at another pitch and
 * length. followPitch() rates the possible periods of every frame and picks the smoothest way
 * through them. Utterance uses those frames to find the voiced part and marks one beat per period
 * in it, and voiced() copies a soft-edged stretch around each beat to new distances, so that the
 * pitch changes while the sound of the vowel stays. resampled() stands apart: it changes speed and
 * pitch together.
 */
#include "tools/content/pitch.h"

#include "tools/content/sound.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float pi = std::numbers::pi_v<float>;
constexpr int coarse = 4;                 // pitch is followed in every fourth sample
constexpr float comparedSeconds = 0.02f;  // the stretch that is compared with the next period
constexpr float jumpCost = 3;             // for an octave from frame to frame, in clarity
constexpr float lowCost = 0.12f;          // for each octave down: two periods repeat as well as one
constexpr float speakerLowest = 75, speakerHighest = 260, rumble = 75;  // hertz
constexpr float clear = 0.72f, creaking = 0.65f, audible = 0.1f;

// A second-order filter that lets through what lies below or above `hertz`.
void filter(Samples& samples, float hertz, bool below) {
    // With this damping the filter is a Butterworth one, level in the part it lets through. The
    // third input weight equals b0, so it has no name of its own.
    const double turn = 2 * pi * hertz / soundRate, c = std::cos(turn), damp = std::sin(turn) / std::sqrt(2);
    const double b1 = (below ? 1 - c : -1 - c) / (1 + damp), b0 = std::abs(b1) / 2;
    const double a1 = -2 * c / (1 + damp), a2 = (1 - damp) / (1 + damp);
    double first = 0, second = 0;
    for (float& sample : samples) {
        const double out = b0 * sample + first;
        // Both states need the sample as it came in, so it is overwritten last.
        first = b1 * sample - a1 * out + second;
        second = b0 * sample - a2 * out;
        sample = float(out);
    }
}

// How alike the stretches around two places are, from -1 to 1.
float likeness(const Samples& samples, int one, int other, int length) {
    // Both stretches are cut alike where either would leave the recording. If nothing is left, the
    // loop does not run and the likeness is 0; the tiny powers keep silence from dividing by zero.
    const int from = std::max(-length / 2, -std::min(one, other));
    const int to = std::min(length / 2, int(samples.size()) - std::max(one, other));
    float both = 0, powerOne = 1e-9f, powerOther = 1e-9f;
    for (int i = from; i < to; ++i) {
        const float a = samples[one + i], b = samples[other + i];
        both += a * b, powerOne += a * a, powerOther += b * b;
    }
    return both / std::sqrt(powerOne * powerOther);
}

}  // namespace

std::vector<PitchFrame> followPitch(const Samples& samples, float lowest, float highest) {
    Samples smooth = samples, few;
    // What lies above the new, lower rate's reach has to go before samples are dropped, or it
    // would come back as false low tones.
    filter(smooth, 1200, true);
    for (size_t i = 0; i < smooth.size(); i += coarse) few.push_back(smooth[i]);
    constexpr float rate = float(soundRate) / coarse;
    const int length = int(comparedSeconds * rate);

    // The cheapest way through the periods that fit each frame.
    struct Choice {
        int period;
        float clarity, cost;
        // Index of the best choice in the frame before, by which the way is traced back.
        size_t before = 0;
    };
    std::vector<std::vector<Choice>> choices;
    std::vector<PitchFrame> frames;
    const int shortest = int(rate / highest), longest = int(rate / lowest);
    for (int at = 0; at < int(few.size()); at += pitchStep / coarse) {
        Samples fits;
        // One period more on each side gives the outermost allowed ones neighbours to be compared
        // with; these two extra ones are never chosen themselves.
        for (int period = shortest - 1; period <= longest + 1; ++period)
            fits.push_back(likeness(few, at - period / 2, at - period / 2 + period, length));
        std::vector<Choice> own;
        // Peaks of the likeness are the candidates. Every eighth period joins them, beginning with
        // i = 1, so that even a frame of pure noise has a choice and the way never breaks off.
        for (size_t i = 1; i + 1 < fits.size(); ++i)
            if ((fits[i] > fits[i - 1] && fits[i] >= fits[i + 1]) || i % 8 == 1) {
                const int period = shortest - 1 + int(i);
                // Cheap is what is clear and short. Period 100 with clarity 0.95 loses to period
                // 50 with 0.9: it gains 0.05 and pays 0.12 for the octave.
                own.push_back({period, fits[i], lowCost * std::log2(float(period)) - fits[i]});
            }
        for (Choice& choice : own) {
            if (choices.empty()) break;
            // Each choice keeps only its cheapest predecessor, so its cost becomes that of the
            // best way up to here. The jump is measured in octaves: a semitone costs 3 / 12 =
            // 0.25.
            float least = 1e9f;
            for (size_t i = 0; const Choice& before : choices.back()) {
                const float jump = std::abs(std::log2(float(choice.period) / float(before.period)));
                if (const float cost = before.cost + jumpCost * jump; cost < least)
                    least = cost, choice.before = i;
                ++i;
            }
            choice.cost += least;
        }
        choices.push_back(std::move(own));
        float power = 0;
        for (int i = std::max(at - length / 2, 0); i < std::min(at + length / 2, int(few.size())); ++i)
            power += few[i] * few[i];
        // Pitch and clarity are filled in on the way back, when the loudness is also divided by
        // the greatest.
        frames.push_back({0, 0, std::sqrt(power)});
    }
    if (frames.empty()) return frames;
    const float loudest = std::ranges::max(frames, {}, &PitchFrame::loudness).loudness + 1e-9f;
    // The cheapest end decides the whole way, which can only be read backwards.
    size_t taken =
        size_t(std::ranges::min_element(choices.back(), {}, &Choice::cost) - choices.back().begin());
    for (size_t i = frames.size(); i-- > 0;) {
        const Choice& choice = choices[i][taken];
        frames[i] = {rate / float(choice.period), choice.clarity, frames[i].loudness / loudest};
        taken = choice.before;
    }
    return frames;
}

Utterance::Utterance(Samples recorded) : samples(std::move(recorded)) {
    // Two passes make the cut twice as steep. The filtered samples are the ones kept, so voiced()
    // speaks without the rumble too.
    for (int i = 0; i < 2; ++i) filter(samples, rumble, false);
    const auto frames = followPitch(samples, speakerLowest, speakerHighest);

    // A syllable is voiced from the end of its consonant until it has died away.
    const auto sings = [](const PitchFrame& frame) {
        return frame.clarity > clear && frame.loudness > audible;
    };
    // Four clear frames in a row are asked for, so that a short chance likeness in a consonant
    // does not count as voice.
    const auto start = std::search_n(frames.begin(), frames.end(), 4, true,
                                     [&](const PitchFrame& frame, bool) { return sings(frame); });
    // Without such a run the search begins with the first frame. Otherwise the start moves back
    // over frames that are loud but only half clear, where the voice sets in.
    int first = start == frames.end() ? 0 : int(start - frames.begin()), last = int(frames.size()) - 1;
    while (first > 0 && frames[first - 1].loudness > 0.3f && frames[first - 1].clarity > 0.4f) --first;
    while (last > first && frames[last].loudness < audible) --last;
    clarity = float(std::count_if(&frames[first], &frames[last] + 1, sings)) / float(last - first + 1);

    // From the strongest beat to both sides, each time to where the wave repeats best.
    const int from = first * pitchStep, to = std::min(last * pitchStep + 1, int(samples.size()));
    const int strongest = int(std::max_element(&samples[from], samples.data() + to,
                                               [](float a, float b) { return std::abs(a) < std::abs(b); }) -
                              samples.data());
    beats = {strongest};
    for (const int way : {-1, 1})
        for (int at = strongest;;) {
            const int period = int(soundRate / frames[at / pitchStep].hertz);
            int next = at + way * period;
            float best = -1;
            // The next beat may be about a seventh off the expected place: for a period of 210
            // samples, steps from 180 to 245 are tried.
            for (int step = period * 6 / 7; step <= period * 7 / 6; step += 2)
                if (const float fit = likeness(samples, at, at + way * step, period); fit > best)
                    best = fit, next = at + way * step;
            // A creaking voice beats seldom and unevenly: there the next peak is taken.
            if (best < creaking) {
                float highest = 0;
                for (int step = period * 3 / 4; step <= period * 2; ++step)
                    if (const size_t place = size_t(at + way * step); place < samples.size()) {
                        // Multiplying by the strongest beat makes only peaks of its sign positive.
                        // Beyond 4/3 of a period a peak must be 1.67 times as high to win, or
                        // beats would be skipped.
                        const float height =
                            samples[place] * samples[strongest] * (step > period * 4 / 3 ? 0.6f : 1);
                        if (height > highest) highest = height, next = int(place);
                    }
            }
            if (next < from || next >= to) break;
            beats.push_back(at = next);
        }
    // The beats before the strongest were added backwards, and voiced() relies on rising order.
    std::ranges::sort(beats);
}

Samples Utterance::voiced(float seconds, const std::function<float(float)>& hertz) const {
    const int length = int(seconds * soundRate), span = beats.back() - beats.front();
    // The room after the end, one period of the lowest voice, lets the last beats die away.
    Samples out(size_t(length + soundRate / speakerLowest));
    size_t beat = 0;
    for (double at = 0; at < length;) {
        // `hertz` must answer above zero, since its period is the step to the next beat.
        const float time = float(at / length), period = soundRate / hertz(time);
        // The place in the new syllable is carried over to the recorded one, and the nearest beat
        // there is taken. A longer syllable so repeats beats and a shorter one skips some.
        const int wanted = beats.front() + int(time * float(span));
        while (beat + 1 < beats.size() && beats[beat + 1] - wanted < wanted - beats[beat]) ++beat;
        const size_t next = std::min(beat + 1, beats.size() - 1);
        // The distance to the following beat, or for the last one to the beat before; a single
        // beat has neither and takes the new period.
        const float own = next > 0 ? float(beats[next] - beats[next - 1]) : period;
        // For a higher voice the stretch is cut, so that it does not reach over too many
        // neighbours. With a recorded distance of 200 and a new period of 100 it is 125, and the
        // gain 0.89.
        const int reach = int(std::min(own, period * 1.25f));
        // Beats that stand closer together would be louder.
        const float gain = std::sqrt(period / float(reach));
        for (int i = -reach; i < reach; ++i) {
            // Negative places turn into huge numbers here, so one comparison each guards both
            // ends.
            const size_t from = size_t(beats[beat] + i), to = size_t(int(at) + i);
            if (from < samples.size() && to < out.size())
                out[to] += samples[from] * gain * (0.5f + 0.5f * std::cos(pi * float(i) / float(reach)));
        }
        at += period;
    }
    return out;
}

Samples resampled(std::span<const float> samples, double speed) {
    if (speed == 1) return {samples.begin(), samples.end()};
    // Lanczos weights, looked up: the sines would take longer than all the rest of a voice.
    constexpr int reach = 4, fine = 512;
    static const Samples weights = [] {
        // The weight at 0 is written down, as the formula would divide zero by zero there.
        Samples all{1};
        for (int i = 1; i <= reach * fine; ++i) {
            const float x = pi * float(i) / fine;
            all.push_back(reach * std::sin(x) * std::sin(x / reach) / (x * x));
        }
        return all;
    }();
    Samples out(size_t(double(samples.size()) / speed));
    for (size_t i = 0; i < out.size(); ++i) {
        const double at = double(i) * speed;
        // Up to eight samples around the place are weighed. At a whole number the farthest is
        // exactly 4 away and reads entry 2048, the last of the table.
        for (int k = std::max(int(at) - reach + 1, 0); k <= int(at) + reach && k < int(samples.size()); ++k)
            out[i] += samples[k] * weights[size_t(std::abs(at - k) * fine)];
    }
    return out;
}
