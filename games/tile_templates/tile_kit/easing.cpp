#include "games/tile_templates/tile_kit/easing.h"

#include "games/kit/wide_elastic.h"

namespace tile_templates {
namespace {
std::vector<BusStopCustomEasingFunction> customEasingFunctions;

float backIn(float p) { return p * p * p - p * std::sin(p * pi); }

float BounceEaseOut(float p) {
    if (p < 4 / 11.0f) return 121 * p * p / 16;
    if (p < 8 / 11.0f) return 9.075f * p * p - 9.9f * p + 3.4f;
    if (p < 0.9f) return 12.066482f * p * p - 19.635458f * p + 8.898061f;
    return 10.8f * p * p - 20.52f * p + 10.72f;
}
float BounceEaseIn(float p) { return 1 - BounceEaseOut(1 - p); }

// The way out is the way in, turned over.
float out(float (*in)(float), float p) { return 1 - in(1 - p); }
float inOut(float (*in)(float), float p) { return p < 0.5f ? in(2 * p) / 2 : (1 + out(in, 2 * p - 1)) / 2; }
}  // namespace

float BusStopEase::Interpolate(float p, Ease kind) {
    switch (kind) {
        case Ease::InBack:
            return backIn(p);
        case Ease::OutBack:
            return out(backIn, p);
        case Ease::InOutBack:
            return inOut(backIn, p);
        case Ease::InElastic:
            return wideElasticIn(p);
        case Ease::OutElastic:
            return wideElasticOut(p);
        case Ease::InOutElastic:
            return inOut(wideElasticIn, p);
        case Ease::InBounce:
            return BounceEaseIn(p);
        case Ease::OutBounce:
            return BounceEaseOut(p);
        case Ease::InOutBounce:
            return inOut(BounceEaseIn, p);
        default:
            return ease(kind, p);
    }
}

BusStopEase::Function BusStopEase::GetFunction(Ease kind) {
    return [kind](float p) { return Interpolate(p, kind); };
}

void BusStopEase::Init(std::vector<BusStopCustomEasingFunction> easingFunctions) {
    customEasingFunctions = std::move(easingFunctions);
}

BusStopEase::Function BusStopEase::GetFunction(std::string_view curveName) {
    auto found = std::ranges::find(customEasingFunctions, curveName, &BusStopCustomEasingFunction::name);
    KeyCurve curve = found != customEasingFunctions.end() ? found->easingCurve : KeyCurve{{{0, 0}, {1, 1}}};
    return [curve](float p) { return curve.at(p * curve.length()); };
}

}  // namespace tile_templates
