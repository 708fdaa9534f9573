#pragma once
// The bus stop's easings. Most are the engine's; its back, elastic and bounce ones swing much further.
//
//     scaleTo(passenger, 1, 0.3f).ease(BusStopEase::GetFunction(Ease::OutBack));
#include <functional>

#include "engine/base/curves.h"
#include "engine/base/json.h"

namespace tile_templates {

struct BusStopCustomEasingFunction {
    std::string name;
    KeyCurve easingCurve;  // however long it is, it is stretched over the tween
    RECORD(name, easingCurve)
};

struct BusStopEase {
    using Function = std::function<float(float)>;

    static float Interpolate(float p, Ease kind);
    static Function GetFunction(Ease kind);

    static void Init(std::vector<BusStopCustomEasingFunction> easingFunctions);
    static Function GetFunction(
        std::string_view curveName);  // the first of that name; else soft at both ends
};

}  // namespace tile_templates
