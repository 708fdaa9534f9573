#pragma once
// Courses from 0 to 1 and through points.
#include <vector>

#include "engine/base/color.h"
#include "engine/base/math.h"

// clang-format off
enum class Ease : unsigned char {
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InBack, OutBack, InOutBack,
    InElastic, OutElastic, InOutElastic,
    InBounce, OutBounce, InOutBounce,
};
// clang-format on

// How far a movement is at the part t of its time, which is clamped to 0..1. Back goes beyond its ends by the
// overshoot: 1.7 is a tenth of the way.
float ease(Ease kind, float t, float overshoot = 1.70158f);

// A course through keys with a slope on either side; flat and held outside. An infinite slope makes a jump.
struct KeyCurve {
    struct Key {
        float time = 0, value = 0;
        float slopeIn = 0, slopeOut = 0;
    };
    std::vector<Key> keys;  // by time

    float at(float time) const;
    float length() const { return keys.empty() ? 0 : keys.back().time; }
};

// Colours along a way from 0 to 1.
struct Gradient {
    struct Key {
        float place = 0;
        Color color;
    };
    std::vector<Key> keys;  // by place; none is white

    Color at(float place) const;
};

Vec3 bezier(Vec3 a, Vec3 b, Vec3 c, float t);
Vec3 bezier(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t);
// A smooth course through all points; t runs from 0 to 1, each span takes the same part of it.
Vec3 pointOnPath(const std::vector<Vec3>& points, float t);

// Perlin noise: 0..1, changing smoothly with the place.
float noise(float x, float y);
