#pragma once
// Places, angles and easing that board, archer and coins share.
#include "engine/device/window.h"
#include "engine/draw/camera.h"

namespace sorting::arrow_rush::ArrowRushHelper {

// Where a point of the screen lies on the plane at this depth.
inline Vec3 GetWorldPos(Vec2 screenPosition, float z) {
    const Ray ray = mainCamera()->ray(screenPosition);
    return ray.along.z == 0 ? ray.from : ray.at((z - ray.from.z) / ray.along.z);
}

inline Vec3 GetMidScreenPos() { return deep(screenSize() / 2.0f); }

inline float GetNegativeAngle(float angle) { return angle > 180 ? angle - 360 : angle; }
inline Vec3 GetNegativeAngle(Vec3 rot) {
    return {GetNegativeAngle(rot.x), GetNegativeAngle(rot.y), GetNegativeAngle(rot.z)};
}

inline float SmoothStep(float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    return t * t * t * (t * (6 * t - 15) + 10);
}

// This frame's share of the way that is left, for what covers `part` of it sixty times a second.
inline float closing(float part) { return 1 - std::pow(1 - part, frameTime() * 60); }

// A number that has just changed swells, and shrinks back.
inline void settleScale(Object& number) {
    if (!same(number.localScale(), Vec3(1)))
        number.setLocalScale(mix(number.localScale(), Vec3(1), closing(0.075f)));
}

}  // namespace sorting::arrow_rush::ArrowRushHelper
