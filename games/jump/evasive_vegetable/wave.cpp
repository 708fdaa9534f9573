#include "games/jump/evasive_vegetable/wave.h"

#include <algorithm>

#include "engine/base/random.h"

namespace jump::evasive_vegetable {

namespace {
constexpr float lowest = 0.4f, highest = 0.8f;  // pillars, as parts of half the view's height
constexpr float countdowns[] = {10.8f, 6.8f, 3.8f};
}  // namespace

Wave drawWave(Vec2 halfView, int fewest, int most) {
    Wave wave;
    const int count = randomInt(fewest, most + 1);
    wave.width = 2 * halfView.x / float(count);
    wave.safe = randomInt(0, count);
    for (int i = 0; i < count; i++)
        wave.columns.push_back({.x = wave.width * (float(i) + 0.5f) - halfView.x,
                                .top = halfView.y * (randomFloat(lowest, highest) - 1)});
    return wave;
}

float countdownSeconds(int difficulty) { return countdowns[std::clamp(difficulty, 0, 2)]; }

}  // namespace jump::evasive_vegetable
