#include "games/sorting/sorting_kit/easing.h"

#include "games/kit/wide_elastic.h"

namespace sorting {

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
            return wideElasticIn(t);
        case EaseOutElastic:
            return wideElasticOut(t);
        default:
            return t;
    }
}

Tween eased(Tween tween, PlateStackedEaseType type) {
    if (type == PlateStackedEaseType::Default) type = PlateStackedEaseType::EaseInOutQuad;
    return tween.ease([type](float t) { return t < 1 ? ApplyEase(type, t) : 1; }).clamped();
}

}  // namespace sorting
