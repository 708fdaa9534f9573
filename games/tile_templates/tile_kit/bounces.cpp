#include "games/tile_templates/tile_kit/bounces.h"

#include "games/tile_templates/tile_kit/easing.h"

namespace tile_templates {
namespace {
constexpr float deeperEachTime = 0.05f;
constexpr float sameHeight = 0.01f, firstScanStep = 0.01f;
constexpr int mostDeepenings = 5;

const KeyCurve usualWidth{{{0, 1}, {0.2f, 1.16f}, {0.5f, 0.93f}, {0.75f, 1.03f}, {1, 1}}};
const KeyCurve usualHeight{{{0, 1}, {0.2f, 0.82f}, {0.5f, 1.12f}, {0.75f, 0.97f}, {1, 1}}};
}  // namespace

Sequence DOPushScale(Component& owner, Object& object, float firstScale, float secondScale, float firstTime,
                     float secondTime, Ease firstEasing, Ease secondEasing) {
    return sequence(owner)
        .add(scaleTo(object, firstScale, firstTime).fromHere().ease(BusStopEase::GetFunction(firstEasing)))
        .add(scaleTo(object, secondScale, secondTime).ease(BusStopEase::GetFunction(secondEasing)));
}

Sequence DOPingPongScale(Component& owner, Object& object, float minValue, float maxValue, float time,
                         Ease growing, Ease shrinking) {
    object.setLocalScale(minValue);
    return DOPushScale(owner, object, maxValue, minValue, time / 2, time / 2, growing, shrinking);
}

Vec3 SimpleBounce::sizeAt(float t) const {
    auto at = [t](const KeyCurve& own, const KeyCurve& usual) {
        return (own.keys.empty() ? usual : own).at(t);
    };
    return {at(bounceScaleX, usualWidth), at(bounceScaleY, usualHeight), at(bounceScaleZ, usualWidth)};
}

Tween SimpleBounce::Bounce(Component& bouncer) {
    Clear();
    return bounceCase = count(bouncer, 0, 1, bounceDuration,
                              [this, &bouncer](float t) { bouncer.object().setLocalScale(sizeAt(t)); });
}

void JuicyBounce::Bounce(Component& bouncer) {
    if (shape.bounceCase.running()) bounceDepth = std::min(bounceDepth + deeperEachTime, maxBounceDepth);
    shape.Clear();
    shape.bounceCase =
        count(bouncer, GetStartBounceTime(), 1, shape.bounceDuration, [this, &bouncer](float t) {
            bounceValue = t;
            if (!scales) return;
            Vec3 size = shape.sizeAt(t);
            for (int axis = 0; axis < 3; axis++)
                size[axis] = std::pow(std::max(size[axis], 0.0f), bounceDepth);
            bouncer.object().setLocalScale(size);
        });
    shape.bounceCase.then(bouncer, [this] { Clear(); });
}

void JuicyBounce::Clear() {
    shape.Clear();
    bounceValue = 0;
    bounceDepth = 1;
}

// The first point of the curve that is as high as the thing is now.
float JuicyBounce::GetStartBounceTime() const {
    const float height = shape.sizeAt(bounceValue).y;
    for (int depth = 0; depth <= mostDeepenings; depth++) {
        const float step = depth == 0 ? firstScanStep : firstScanStep / float(10 * depth);
        for (float t = 0; t <= 1; t += step)
            if (std::abs(shape.sizeAt(t).y - height) < sameHeight) return t;
    }
    return 0;
}

}  // namespace tile_templates
