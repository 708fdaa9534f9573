#pragma once
// How pieces come and go.
//
//     growIn(*card, 0.3f, 0.25f);
//     shrinkAway(*card, 0.2f).thenDestroy();
#include "engine/world/tween.h"

// From this scale a little beyond 1 and back, in place of any scaling that is under way.
inline Tween growIn(Object& object, float from, float seconds) {
    return scaleTo(object, 1, seconds).from(from).ease(Ease::OutBack).alone();
}

// It swells first.
inline Tween shrinkAway(Object& object, float seconds) {
    constexpr float swell = 2.5f;
    return scaleTo(object, 0, seconds).ease(Ease::InBack, swell);
}

// What the child has finished stays a moment, then flies small to the score and hides.
inline void flyInto(Object& object, const Object& goal, float after, float seconds) {
    constexpr float lastScale = 0.1f;
    scaleTo(object, lastScale, seconds).delay(after);
    moveTo(object, goal.position(), seconds).delay(after).ease(Ease::InQuad).thenHide();
}
