#pragma once
// The tunes and the rules of their falling notes. Distances are in the score's own units.
#include "engine/base/json.h"

namespace literacy::piano {

struct Melody {
    std::string Name;
    std::vector<std::string> phrases;  // "DO4:0.5 SOL4:1"
    RECORD(Name, phrases)

    struct Tone {
        std::string pitch;
        float duration = 0;
    };
    std::vector<Tone> tones() const;  // of one pass
};

constexpr float halfWindow = 30;  // so far from the scoring line a press still earns points

// Up to 10, for a note that is so far above or below the line.
int pointsFor(float distance);

// From the start to the end of a game whose durations add up to this.
float playingTime(float durationSum);

}  // namespace literacy::piano
