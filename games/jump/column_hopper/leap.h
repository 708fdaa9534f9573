#pragma once
// Which launches lead from one column onto the next, apart from the screen.
#include <algorithm>
#include <cmath>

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

// For whoever still learns to hold on: a launch that is too long comes down on the column all the same, and
// one that is too short leads nowhere and answers 0. By the side of a near column it only has to get high
// enough.
constexpr float safeReach = 1.1f;  // from a column's middle
inline float guidedLaunch(float launch, float distance, float rise) {
    const float toEdge = std::max(distance - safeReach, 0.1f), time = toEdge / leapSpeed;
    const bool bySide = rise > leapGravity / 2 * time * time;
    const float least = bySide ? std::sqrt(2 * leapGravity * rise) : launchTo(toEdge, rise);
    return launch < least ? 0 : std::min(launch, std::max(least, launchTo(distance + safeReach, rise)));
}

// A near column that stands much higher is hit at its side, whatever the child does.
constexpr float fairSeconds = 0.15f;
inline bool isFair(float distance, float rise) {
    return launchesOnto(distance, rise).seconds() >= fairSeconds;
}

}  // namespace jump::column_hopper
