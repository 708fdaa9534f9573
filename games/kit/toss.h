#pragma once
// Something that is thrown up, spins and falls out of sight, touching nothing: a lost star, a tile that has
// done its job. For canvases, where no body can do it.
//
//     toss(*star, {.velocity = {90, 800}, .spin = 360}).thenDestroy();
#include "engine/world/tween.h"

// In the units of its object's parent, a second.
struct Toss {
    Vec2 velocity{0};
    float spin = 0;  // degrees
    float gravity = 981;
    float seconds = 3;
};

inline Tween toss(Component& thrown, Toss how) {
    Object& object = thrown.object();
    const Vec3 from = object.localPosition(), angles = object.localAngles();
    return count(thrown, 0, how.seconds, how.seconds, [&object, how, from, angles](float time) {
        object.setLocalPosition(from + deep(how.velocity * time - Vec2(0, how.gravity * time * time / 2)));
        object.setLocalAngles(angles + Vec3(0, 0, how.spin * time));
    });
}
