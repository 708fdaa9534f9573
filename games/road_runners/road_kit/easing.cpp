#include "games/road_runners/road_kit/easing.h"

#include <cmath>

namespace road_runners {

float MatchedLerpType(LerpType type, float t) {
    using enum LerpType;
    const double u = t - 0.5;
    switch (type) {
        case EaseInElastic:
            return t == 0 ? 0 : float((0.04 - 0.04 / t) * std::sin(25.0 * t) + 1);
        case EaseOutElastic:
            return t == 1 ? 1 : float(0.04 * t / (t - 1.0) * std::sin(25 * (t - 1.0)));
        case EaseInOutElastic:
            if (u == 0) return 0.5f;
            return u < 0 ? float((0.02 + 0.01 / u) * std::sin(50 * u))
                         : float((0.02 - 0.01 / u) * std::sin(50 * u) + 1);
        default:
            break;
    }
    constexpr Ease eases[] = {Ease::Linear,    Ease::InQuad,     Ease::OutQuad,    Ease::InOutQuad,
                              Ease::InCubic,   Ease::OutCubic,   Ease::InOutCubic, Ease::InQuart,
                              Ease::OutQuart,  Ease::InOutQuart, Ease::InQuint,    Ease::OutQuint,
                              Ease::InOutQuint};
    return ease(eases[int(type)], t);
}

}  // namespace road_runners
