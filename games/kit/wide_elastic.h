#pragma once
// Elastic easings that swing more often and further than the engine's: tween.ease(wideElasticOut).
#include <cmath>

#include "engine/base/math.h"

inline float wideElasticIn(float part) {
    constexpr float swings = 6.5f * pi;
    return std::sin(swings * part) * std::exp2(10 * (part - 1));
}
inline float wideElasticOut(float part) { return 1 - wideElasticIn(1 - part); }
