#pragma once
#include <algorithm>

namespace jump::speed_box {

// Factors for what follows its goal frame by frame: below 1 they fall off ever more.
inline float smoothStep(float value) {
    const float part = std::clamp(value, 0.0f, 1.0f);
    return part * part * (3 - 2 * part);
}
inline float easeLerp(float value) { return smoothStep(value) * value * smoothStep(value); }
inline float easeLerpExtreme(float value) {
    const float eased = smoothStep(value) * value;
    return eased * smoothStep(eased);
}

}  // namespace jump::speed_box
