/*
 * Reads tunes from their text form and works out the points and the playing time.
 */
#include "games/literacy/piano/melody.h"

#include <cmath>
#include <sstream>

namespace literacy::piano {

namespace {
constexpr float mostPoints = 10;
constexpr float secondsPerDuration = 1.4f, extraSeconds = 3;
}  // namespace

std::vector<Melody::Tone> Melody::tones() const {
    std::vector<Tone> all;
    for (const std::string& phrase : phrases) {
        std::istringstream words(phrase);
        // Reads up to the colon, then the number: "DO4:0.5 SOL4:1" gives DO4 for 0.5 and SOL4 for
        // 1. The phrase ends at the first tone that can't be read.
        for (Tone tone; std::getline(words >> std::ws, tone.pitch, ':') >> tone.duration;)
            all.push_back(tone);
    }
    return all;
}

int pointsFor(float distance) {
    // Fractions are cut off: a distance of 15 gives 5 points, and 28 gives 0.
    return std::abs(distance) > halfWindow ? 0
                                           : int(mostPoints - mostPoints * std::abs(distance) / halfWindow);
}

float playingTime(float durationSum) { return secondsPerDuration * durationSum + extraSeconds; }

}  // namespace literacy::piano
