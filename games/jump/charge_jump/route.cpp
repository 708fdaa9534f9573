/*
 * Grows the row of drums on demand and turns charging time into distance, sinking and reward.
 * stop() appends drums one by one and keeps them, so a number means the same drum on every call.
 * leapAt() builds on sinkAt(), and chargeFor() searches leapAt() for the charge that covers a
 * distance.
 */
#include "games/jump/charge_jump/route.h"

#include <algorithm>
#include <cmath>

#include "engine/base/random.h"

namespace jump::charge_jump {

namespace {
constexpr float nearest = 1.1f, narrowest = 0.5f;
constexpr float fall = 9.81f;
constexpr float longestCharge = 8;      // seconds, beyond any gap
constexpr int highestReward = 1 << 20;  // after twenty middles in a row; twice that many would overflow
}  // namespace

const Stop& Route::stop(int number) {
    if (stops.empty()) stops.push_back({.place = Vec2(0), .way = {1, 0}, .width = 1});
    while (int(stops.size()) <= number) {
        const Stop& last = stops.back();
        // The new stop is complete before the vector grows, so last is still valid here.
        // References handed out earlier may not survive such growth.
        stops.push_back({.place = last.place + last.way * randomFloat(nearest, farthest),
                         .way = randomInt(0, 2) ? Vec2(0, 1) : Vec2(1, 0),
                         .width = randomFloat(narrowest, 1)});
    }
    return stops[size_t(number)];
}

float sinkAt(float charge) {
    return 1.5f * std::min(squashSpeed * std::max(charge, 0.0f), fullHeight - lowestHeight);
}

float leapAt(float charge, float factor) {
    // Time until the falling doll is back at rest height: 10 / 9.81 = 1.02 s from an unsunk top,
    // (5 + 4.37) / 9.81 = 0.96 s from the full sink of 0.3.
    const float inTheAir =
        (upwardPush + std::sqrt(upwardPush * upwardPush - 2 * fall * sinkAt(charge))) / fall;
    return charge * factor * inTheAir;
}

float chargeFor(float distance, float factor) {
    float low = 0, high = longestCharge;
    // Twenty halvings narrow 8 s to less than 0.00001 s. This relies on a longer charge leading
    // further.
    for (int i = 0; i < 20; i++) {
        const float middle = (low + high) / 2;
        (leapAt(middle, factor) < distance ? low : high) = middle;
    }
    return high;
}

int rewardFor(float offCentre, int lastReward) {
    return offCentre < centre ? std::min(lastReward * 2, highestReward) : 1;
}

}  // namespace jump::charge_jump
