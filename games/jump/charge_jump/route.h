#pragma once
// The rules, apart from the screen: where the drums stand, how far a leap leads and what a landing is worth.
#include <vector>

#include "engine/base/math.h"

namespace jump::charge_jump {

// Seen from above, x and z.
struct Stop {
    Vec2 place;
    Vec2 way;  // to the next one, along an axis
    float width;
};

// It is known far ahead, so that nothing of the land stands in its way.
class Route {
public:
    explicit Route(float farthest = 2) : farthest(farthest) {}
    const Stop& stop(int number);

private:
    float farthest;
    std::vector<Stop> stops;
};

constexpr float upwardPush = 5;
// A drum gives way for so long. Its top sinks by its own way and by half of what its height loses.
constexpr float squashSpeed = 0.15f, lowestHeight = 0.3f, fullHeight = 0.5f;
float sinkAt(float charge);  // seconds → units

float leapAt(float charge, float factor);       // how far it leads, to a top as high as the one at rest
float chargeFor(float distance, float factor);  // and back

constexpr float centre = 0.1f;  // around a drum's middle
int rewardFor(float offCentre, int lastReward);

}  // namespace jump::charge_jump
