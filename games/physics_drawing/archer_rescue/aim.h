#pragma once
// How to hit something with a full pull: for the hand that shows it, and for proving levels.
#include <optional>

#include "engine/base/math.h"

namespace physics_drawing::archer_rescue {

constexpr float arrowSpeed = 18;  // units a second

// Degrees above the ground; none when it is out of reach.
std::optional<float> angleTo(Vec2 way);

// Where an arrow shot at this angle is after so many seconds, as seen from the bow.
Vec2 placeAfter(float seconds, float angle);

// The finger's way on the screen that turns the bow to this angle and pulls it fully.
Vec2 pullTowards(float angle);

}  // namespace physics_drawing::archer_rescue
