#pragma once
// Vectors and turns. Left-handed: +x right, +y up, +z into the screen; angles in degrees.
#include <glm/gtc/quaternion.hpp>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Mat4 = glm::mat4;
using Quat = glm::quat;

constexpr float pi = 3.14159265358979f;

constexpr Vec2 flat(Vec3 v) { return {v.x, v.y}; }
constexpr Vec3 deep(Vec2 v, float z = 0) { return {v.x, v.y, z}; }

constexpr float radians(float degrees) { return degrees * (pi / 180); }
constexpr float degrees(float radians) { return radians * (180 / pi); }

// Equal as far as a player could ever tell.
inline bool same(Vec2 a, Vec2 b) { return glm::dot(a - b, a - b) < 1e-10f; }
inline bool same(Vec3 a, Vec3 b) { return glm::dot(a - b, a - b) < 1e-10f; }
inline bool same(Vec4 a, Vec4 b) { return glm::dot(a - b, a - b) < 1e-10f; }

// Length 1, or zero for a vector too short to have a direction.
Vec2 normalized(Vec2 v);
Vec3 normalized(Vec3 v);

Quat turnAbout(Vec3 axis, float degrees);
// About z first, then x, then y.
Quat turnFromAngles(Vec3 angles);
// Each in 0..360, without rounding noise.
Vec3 anglesOf(const Quat& turn);
Vec3 tidyAngles(Vec3 angles);
// +z along the direction; a direction of no length gives `fallback`.
Quat turnAlong(Vec3 direction, Vec3 up = {0, 1, 0}, const Quat& fallback = Quat(1, 0, 0, 0));
// Counter-clockwise angle from a to b, -180..180.
float signedAngle(Vec2 a, Vec2 b);
float angleBetween(const Quat& a, const Quat& b);

// A rectangle in the plane, y up.
struct Bounds2D {
    Vec2 min{0, 0}, max{0, 0};

    static Bounds2D around(Vec2 center, Vec2 size) { return {center - size * 0.5f, center + size * 0.5f}; }
    Vec2 size() const { return max - min; }
    Vec2 center() const { return (min + max) * 0.5f; }
    bool contains(Vec2 p) const { return p.x >= min.x && p.x <= max.x && p.y >= min.y && p.y <= max.y; }
    // Areas that only share an edge do not overlap.
    bool overlaps(const Bounds2D& o) const {
        return min.x < o.max.x && o.min.x < max.x && min.y < o.max.y && o.min.y < max.y;
    }
};

struct Ray {
    Vec3 from, along;  // `along` has length 1
    Vec3 at(float distance) const { return from + along * distance; }
};

// A box along the axes; empty until something is added.
struct Bounds {
    Vec3 min{1e30f, 1e30f, 1e30f}, max{-1e30f, -1e30f, -1e30f};

    bool empty() const { return min.x > max.x; }
    Vec3 size() const { return empty() ? Vec3(0) : max - min; }
    Vec3 center() const { return empty() ? Vec3(0) : (min + max) * 0.5f; }
    void add(Vec3 p) { min = glm::min(min, p), max = glm::max(max, p); }
    void add(const Bounds& o) { min = glm::min(min, o.min), max = glm::max(max, o.max); }
    // The box around this one after it was placed by the matrix.
    Bounds placed(const Mat4& m) const;
};

#include "engine/base/smoothing.h"  // or mix() on vectors would be the vector library's, which does not clamp
