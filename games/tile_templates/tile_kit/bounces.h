#pragma once
// Changes of size that the engine's tweens don't have by themselves.
#include "engine/base/json.h"
#include "engine/world/tween.h"

namespace tile_templates {

// To one size and on to another.
Sequence DOPushScale(Component& owner, Object& object, float firstScale, float secondScale, float firstTime,
                     float secondTime, Ease firstEasing = Ease::Linear, Ease secondEasing = Ease::Linear);
// From the small size to the large one and back.
Sequence DOPingPongScale(Component& owner, Object& object, float minValue, float maxValue, float time,
                         Ease growing, Ease shrinking);

// The size along each axis over one bounce; without curves it squashes, stretches and settles.
struct SimpleBounce {
    float bounceDuration = 0.7f;
    KeyCurve bounceScaleX, bounceScaleY, bounceScaleZ;
    RECORD(bounceDuration, bounceScaleX, bounceScaleY, bounceScaleZ)

    Tween Bounce(Component& bouncer);  // its object; a bounce that still runs ends
    void Clear() const { bounceCase.end(); }
    Vec3 sizeAt(float t) const;

    Tween bounceCase;
};

// A bounce that is set off again on its way goes on from where it is, and a little deeper.
struct JuicyBounce {
    SimpleBounce shape;
    float maxBounceDepth = 2;
    bool scales = true;  // off: it only keeps its value and depth, and the object stays as it is
    RECORD(shape, maxBounceDepth, scales)

    void Bounce(Component& bouncer);  // which holds this as one of its members
    void Clear();
    float GetStartBounceTime() const;

    float bounceValue = 0, bounceDepth = 1;
};

}  // namespace tile_templates
