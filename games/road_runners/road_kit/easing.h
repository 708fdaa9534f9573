#pragma once
#include "engine/base/curves.h"

namespace road_runners {

// clang-format off
enum class LerpType : unsigned char {
    Liner,
    EaseInQuad, EaseOutQuad, EaseInOutQuad,
    EaseInCubic, EaseOutCubic, EaseInOutCubic,
    EaseInQuart, EaseOutQuart, EaseInOutQuart,
    EaseInQuint, EaseOutQuint, EaseInOutQuint,
    EaseInElastic, EaseOutElastic, EaseInOutElastic,
};
// clang-format on

// The elastic ones swing more often and less far than the engine's.
float MatchedLerpType(LerpType type, float t);

}  // namespace road_runners
