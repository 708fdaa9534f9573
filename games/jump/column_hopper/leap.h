#pragma once
// Which launches lead from one column onto the next, apart from the screen.
#include <algorithm>

namespace jump::column_hopper {

constexpr float leapSpeed = 4;            // along, in units a second
constexpr float leapGravity = 2 * 9.81f;  // the hopper falls twice as fast as other things
constexpr float fullCharge = 20;          // the launch's upward speed
constexpr float chargeSpeed = 30;         // gained in each second that the child holds on
constexpr float columnWidth = 2.5f, feetWidth = 0.8f;

// The upward speed with which the hopper comes down at this distance, so much higher than it began.
inline float launchTo(float distance, float rise) {
    const float time = std::max(distance, 0.1f) / leapSpeed;
    return rise / time + leapGravity / 2 * time;
}

// The launches that land on a column, from those that just clear its near edge to those that reach the far
// one.
struct Launches {
    float least = 0, most = 0;

    float seconds() const { return std::max(most - least, 0.0f) / chargeSpeed; }  // that a child may be off
};
inline Launches launchesOnto(float distance, float rise) {
    const float reach = (columnWidth + feetWidth) / 2;
    return {launchTo(distance - reach, rise), std::min(launchTo(distance + reach, rise), fullCharge)};
}

// A near column that stands much higher is hit at its side, whatever the child does.
constexpr float fairSeconds = 0.15f;
inline bool isFair(float distance, float rise) {
    return launchesOnto(distance, rise).seconds() >= fairSeconds;
}

}  // namespace jump::column_hopper
