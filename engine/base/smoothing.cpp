/*
 * Moves numbers, vectors and turns towards a goal: by a part of the way, by a step of limited
 * size, or by a spring whose velocity the caller keeps between frames. The mixes hold their part
 * within 0 to 1, so they don't run past either end. Angles in degrees take the short way round
 * through angleBetween(), which builds on wrapped().
 */
#include "engine/base/smoothing.h"

#include <algorithm>
#include <cmath>

namespace {

float part(float t) { return std::clamp(t, 0.0f, 1.0f); }

template <class Vector>
Vector stepOf(Vector from, Vector goal, float step) {
    Vector way = goal - from;
    float length = glm::length(way);
    // The test for 0 matters when the step is negative: it prevents a division by zero at the
    // goal.
    return length <= step || length == 0 ? goal : from + way * (step / length);
}

template <class Value>
Value smoothStep(Value from, Value goal, Value& velocity, float time, float seconds) {
    // The lower limit on time keeps the stiffness finite, at most 20000.
    float stiffness = 2 / std::max(time, 1e-4f);
    float fading = std::exp(-stiffness * seconds);
    // Follows the exact curve of a critically damped spring, so the frame rate hardly changes the
    // path. From 0 to 10 at rest, with time 1 and 0.5 seconds: stiffness 2, fading 0.368, push
    // -10, left -7.36, so the result is 2.64 and the velocity 7.36.
    Value offset = from - goal;
    Value push = (velocity + offset * stiffness) * seconds;
    Value left = (offset + push) * fading;
    if (glm::dot(offset, left) < 0) {  // a fast start would carry it past the goal
        velocity = Value(0);
        return goal;
    }
    velocity = (velocity - push * stiffness) * fading;
    return seconds > 0 ? goal + left : from;
}

}  // namespace

float mix(float a, float b, float t) { return a + (b - a) * part(t); }
Vec2 mix(Vec2 a, Vec2 b, float t) { return a + (b - a) * part(t); }
Vec3 mix(Vec3 a, Vec3 b, float t) { return a + (b - a) * part(t); }

Quat mix(const Quat& a, const Quat& b, float t) {
    t = part(t);
    // A quaternion and its negative are the same turn, so b is negated when that one is nearer.
    // Otherwise the mix would go the long way round.
    return glm::normalize(a * (1 - t) + b * (glm::dot(a, b) < 0 ? -t : t));
}

float mixAngle(float a, float b, float t) { return a + angleBetween(a, b) * part(t); }

Quat mixRound(const Quat& a, const Quat& b, float t) { return glm::slerp(a, b, part(t)); }

Vec3 mixRound(Vec3 a, Vec3 b, float t) {
    t = part(t);
    Vec3 from = normalized(a), to = normalized(b);
    float cosine = std::clamp(glm::dot(from, to), -1.0f, 1.0f);
    // Without two directions there is no arc, and between almost equal ones `side` would be too
    // short to be reliable. A straight mix serves for both.
    if (from == Vec3(0) || to == Vec3(0) || cosine > 0.9999f) return mix(a, b, t);
    // What remains of `to` is at right angles to `from`, so cosine and sine of the partial angle
    // lead along the arc between them.
    Vec3 side = to - from * cosine;
    if (cosine < -0.9999f)  // opposite places: any way round will do
        side = glm::cross(from, std::abs(from.y) < 0.9f ? Vec3(0, 1, 0) : Vec3(1, 0, 0));
    float angle = std::acos(cosine) * t;
    return (from * std::cos(angle) + normalized(side) * std::sin(angle)) *
           mix(glm::length(a), glm::length(b), t);
}

float mixSmooth(float a, float b, float t) {
    t = part(t);
    return a + (b - a) * t * t * (3 - 2 * t);
}

float partOf(float a, float b, float value) { return a == b ? 0 : part((value - a) / (b - a)); }

float stepTowards(float from, float goal, float step) {
    return std::abs(goal - from) <= step ? goal : from + std::copysign(step, goal - from);
}
Vec2 stepTowards(Vec2 from, Vec2 goal, float step) { return stepOf(from, goal, step); }
Vec3 stepTowards(Vec3 from, Vec3 goal, float step) { return stepOf(from, goal, step); }

Quat stepTowards(const Quat& from, const Quat& goal, float degrees) {
    float angle = angleBetween(from, goal);
    // With a step of 0 or more, the division is reached only when the angle is above 0.
    return angle <= degrees ? goal : mixRound(from, goal, degrees / angle);
}

float stepTowardsAngle(float from, float goal, float degrees) {
    // The goal is first moved to within half a turn of `from`. From 350 to 10 by 5 gives 355, and
    // by 30 it gives 370, as the result is not wrapped.
    return stepTowards(from, from + angleBetween(from, goal), degrees);
}

float smoothTowards(float from, float goal, float& velocity, float time, float seconds) {
    return smoothStep(from, goal, velocity, time, seconds);
}
Vec2 smoothTowards(Vec2 from, Vec2 goal, Vec2& velocity, float time, float seconds) {
    return smoothStep(from, goal, velocity, time, seconds);
}
Vec3 smoothTowards(Vec3 from, Vec3 goal, Vec3& velocity, float time, float seconds) {
    return smoothStep(from, goal, velocity, time, seconds);
}

float angleBetween(float from, float to) {
    // From 10 to 350 the difference 340 becomes -20; exactly half a turn stays 180.
    float angle = wrapped(to - from, 360);
    return angle > 180 ? angle - 360 : angle;
}

float wrapped(float value, float length) {
    if (length <= 0) return 0;
    float rest = std::fmod(value, length);
    if (rest < 0) rest += length;
    // Adding the length to a tiny negative rest can round to the length itself, which is outside
    // the range and becomes 0.
    return rest < length ? rest : 0;
}

// Runs up and back down: with length 3, the value 5 gives 3 - |5 - 3| = 1.
float pingPong(float value, float length) { return length - std::abs(wrapped(value, length * 2) - length); }

Vec2 turned(Vec2 v, float degrees) {
    float angle = radians(degrees), c = std::cos(angle), s = std::sin(angle);
    return {v.x * c - v.y * s, v.x * s + v.y * c};
}

// In the default rounding mode halves go to the even neighbour: 2.5 gives 2, and 3.5 gives 4.
int rounded(float value) { return static_cast<int>(std::nearbyint(value)); }

float rounded(float value, int decimals) {
    double scale = std::pow(10.0, decimals);
    return static_cast<float>(std::nearbyint(value * scale) / scale);
}
