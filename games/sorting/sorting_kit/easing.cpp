#include "games/sorting/sorting_kit/easing.h"

namespace sorting {
namespace {
constexpr float swings = 6.5f * pi;  // more than the engine's elastic easings make
}

float ApplyEase(PlateStackedEaseType type, float t) {
    using enum PlateStackedEaseType;
    switch (type) {
        case EaseIn:
        case EaseInQuad:
            return ease(Ease::InQuad, t);
        case EaseOut:
        case EaseOutQuad:
            return ease(Ease::OutQuad, t);
        case EaseInOut:
        case EaseInOutQuad:
            return ease(Ease::InOutQuad, t);
        case EaseInCubic:
            return ease(Ease::InCubic, t);
        case EaseOutCubic:
            return ease(Ease::OutCubic, t);
        case EaseInOutCubic:
            return ease(Ease::InOutCubic, t);
        case EaseInBounce:
            return ease(Ease::InBounce, t);
        case EaseOutBounce:
            return ease(Ease::OutBounce, t);
        case EaseInElastic:
            return std::sin(swings * t) * std::exp2(10 * (t - 1));
        case EaseOutElastic:
            return std::sin(-swings * (t + 1)) * std::exp2(-10 * t) + 1;
        default:
            return t;
    }
}

Tween eased(Tween tween, PlateStackedEaseType type) {
    if (type == PlateStackedEaseType::Default) type = PlateStackedEaseType::EaseInOutQuad;
    return tween.ease([type](float t) { return t < 1 ? ApplyEase(type, t) : 1; }).clamped();
}

}  // namespace sorting
