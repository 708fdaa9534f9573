#pragma once
// The easings of the plates, on the engine's tweens: eased(moveTo(plate, goal, 0.2f)).
#include "engine/world/tween.h"

namespace sorting {

// clang-format off
enum class PlateStackedEaseType {
    Default, Linear,
    EaseIn, EaseOut, EaseInOut,
    EaseInQuad, EaseOutQuad, EaseInOutQuad,
    EaseInCubic, EaseOutCubic, EaseInOutCubic,
    EaseInBounce, EaseOutBounce,
    EaseInElastic, EaseOutElastic,
};
// clang-format on

float ApplyEase(PlateStackedEaseType type, float t);

// Here Default starts and ends softly. No easing leads beyond the start or the goal.
Tween eased(Tween tween, PlateStackedEaseType type = PlateStackedEaseType::Default);

}  // namespace sorting
