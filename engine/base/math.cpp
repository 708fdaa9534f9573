/*
 * Converts between turns and angles in degrees, and measures directions, angles and boxes. Vectors
 * too short to have a direction become exactly zero in normalized(), and the turn functions
 * compare with that zero to choose a fallback. anglesOf() undoes the order in which
 * turnFromAngles() multiplies, so the two must change together.
 */
#include "engine/base/math.h"

#include <cmath>

namespace {
constexpr float shortest = 1e-5f;

float tidyAngle(float a) {
    a = std::fmod(a, 360.0f);
    if (a < 0) a += 360;
    float rounded = std::round(a * 1000) / 1000;
    // Only noise is rounded away: 89.99997 becomes 90, but 12.3456 is too far from 12.346 and
    // stays.
    if (std::abs(a - rounded) < 1e-4f) a = rounded;
    // Rounding can lift 359.99997 to 360, which wraps to 0 here. Adding 0.0f turns -0 into 0.
    return a >= 360 ? a - 360 : a + 0.0f;
}
}  // namespace

Vec2 normalized(Vec2 v) {
    float length = glm::length(v);
    return length <= shortest ? Vec2(0) : v / length;
}

Vec3 normalized(Vec3 v) {
    float length = glm::length(v);
    return length <= shortest ? Vec3(0) : v / length;
}

Quat turnAbout(Vec3 axis, float angle) {
    axis = normalized(axis);
    if (axis == Vec3(0)) return Quat(1, 0, 0, 0);
    return glm::angleAxis(radians(angle), axis);
}

Quat turnFromAngles(Vec3 a) {
    return turnAbout({0, 1, 0}, a.y) * turnAbout({1, 0, 0}, a.x) * turnAbout({0, 0, 1}, a.z);
}

Vec3 tidyAngles(Vec3 a) { return {tidyAngle(a.x), tidyAngle(a.y), tidyAngle(a.z)}; }

Vec3 anglesOf(const Quat& turn) {
    glm::mat3 m = glm::mat3_cast(glm::normalize(turn));  // = Ry * Rx * Rz, as m[column][row]
    float sinX = -m[2][1];
    Vec3 a;
    // Looking straight up or down, y and z turn about the same axis, so y takes the whole turn and
    // z is 0.
    if (std::abs(sinX) > 0.99999f) {
        a = {std::copysign(90.0f, sinX), degrees(std::atan2(-m[0][2], m[0][0])), 0};
    } else {
        a = {degrees(std::asin(sinX)), degrees(std::atan2(m[2][0], m[2][2])),
             degrees(std::atan2(m[0][1], m[1][1]))};
    }
    return tidyAngles(a);
}

Quat turnAlong(Vec3 direction, Vec3 up, const Quat& fallback) {
    Vec3 z = normalized(direction);
    if (z == Vec3(0)) return fallback;
    Vec3 x = normalized(glm::cross(up, z));
    if (x == Vec3(0)) x = normalized(glm::cross(std::abs(z.y) > 0.9f ? Vec3(0, 0, -z.y) : Vec3(0, 1, 0), z));
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

float signedAngle(Vec2 a, Vec2 b) { return degrees(std::atan2(a.x * b.y - a.y * b.x, glm::dot(a, b))); }

float angleBetween(const Quat& a, const Quat& b) {
    // A quaternion and its negative are the same turn, hence abs(). Rounding can push the product
    // above 1, where acos() gives NaN.
    float d = std::min(std::abs(glm::dot(a, b)), 1.0f);
    return d > 0.999999f ? 0 : degrees(2 * std::acos(d));
}

Bounds Bounds::placed(const Mat4& m) const {
    if (empty()) return {};
    Vec3 middle = Vec3(m * Vec4(center(), 1)), half = size() * 0.5f, reach(0);
    for (int axis = 0; axis < 3; axis++) reach += glm::abs(Vec3(m[axis])) * half[axis];
    return {middle - reach, middle + reach};
}
