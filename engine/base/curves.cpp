#include "engine/base/curves.h"

#include <algorithm>
#include <cmath>
#include <glm/gtc/noise.hpp>

namespace {

// Four arcs of one parabola, each lower than the last.
float bounceOut(float t) {
    constexpr float span = 2.75f;
    constexpr struct {
        float end, middle, floor;
    } arcs[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {span, 2.625f, 0.984375f}};
    const auto* arc = arcs;
    while (t * span > arc->end) arc++;
    float x = t * span - arc->middle;
    return x * x + arc->floor;
}

// The "in" course of each family, in the order of Ease.
float easeIn(int family, float t, float overshoot, float period) {
    switch (family) {
        case 0:
            return 1 - std::cos(t * pi / 2);
        case 1:
            return t * t;
        case 2:
            return t * t * t;
        case 3:
            return t * t * t * t;
        case 4:
            return t * t * t * t * t;
        case 5:
            return std::exp2(10 * (t - 1));
        case 6:
            return 1 - std::sqrt(1 - t * t);
        case 7:
            return t * t * ((overshoot + 1) * t - overshoot);
        case 8:
            return std::exp2(10 * (t - 1)) * std::cos((t - 1) * 2 * pi / period);
        default:
            return 1 - bounceOut(1 - t);
    }
}

}  // namespace

float ease(Ease kind, float t, float overshoot) {
    if (!(t > 0)) return 0;
    if (t >= 1) return 1;
    if (kind == Ease::Linear) return t;
    int family = (static_cast<int>(kind) - 1) / 3, side = (static_cast<int>(kind) - 1) % 3;
    if (side == 0) return easeIn(family, t, overshoot, 0.3f);
    if (side == 1) return 1 - easeIn(family, 1 - t, overshoot, 0.3f);
    overshoot *= 1.525f;
    return t < 0.5f ? easeIn(family, t * 2, overshoot, 0.45f) / 2
                    : 1 - easeIn(family, 2 - t * 2, overshoot, 0.45f) / 2;
}

float KeyCurve::at(float time) const {
    if (keys.empty()) return 0;
    auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                 [](float t, const Key& key) { return t < key.time; });
    if (next == keys.begin()) return next->value;
    const Key& a = *(next - 1);
    if (next == keys.end() || std::isinf(a.slopeOut) || std::isinf(next->slopeIn)) return a.value;
    const Key& b = *next;
    float span = b.time - a.time, t = (time - a.time) / span, u = 1 - t;
    return u * u * ((1 + 2 * t) * a.value + t * span * a.slopeOut) +
           t * t * ((1 + 2 * u) * b.value - u * span * b.slopeIn);
}

Color Gradient::at(float place) const {
    if (keys.empty()) return Color();
    auto next = std::upper_bound(keys.begin(), keys.end(), place,
                                 [](float p, const Key& key) { return p < key.place; });
    if (next == keys.begin()) return next->color;
    const Key& last = *(next - 1);
    if (next == keys.end()) return last.color;
    return mix(last.color, next->color, (place - last.place) / (next->place - last.place));
}

Vec3 bezier(Vec3 a, Vec3 b, Vec3 c, float t) {
    float u = 1 - t;
    return a * (u * u) + b * (2 * u * t) + c * (t * t);
}

Vec3 bezier(Vec3 a, Vec3 b, Vec3 c, Vec3 d, float t) {
    return bezier(a, b, c, t) * (1 - t) + bezier(b, c, d, t) * t;
}

Vec3 pointOnPath(const std::vector<Vec3>& points, float t) {
    int spans = static_cast<int>(points.size()) - 1;
    if (spans < 1) return points.empty() ? Vec3(0) : points[0];
    float along = std::clamp(t, 0.0f, 1.0f) * spans;
    int span = std::min(static_cast<int>(along), spans - 1);
    Vec3 b = points[span], c = points[span + 1];
    Vec3 a = span > 0 ? points[span - 1] : b * 2.0f - c;
    Vec3 d = span + 2 <= spans ? points[span + 2] : c * 2.0f - b;
    return bezier(b, b + (c - a) / 6.0f, c - (d - b) / 6.0f, c, along - span);
}

float noise(float x, float y) { return std::clamp(0.5f + 0.5f * glm::perlin(Vec2(x, y)), 0.0f, 1.0f); }
