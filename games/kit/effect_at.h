#pragma once
// An effect that is seen for a moment, as deep in the picture as its template:
//
//     effectAt(splash, place);
//     effectAt(crumbs, place)->get<Particles>()->setColor(color);
#include "engine/world/timers.h"
#include "engine/world/world.h"

inline Ref<Object> effectAt(const Ref<Object>& effect, Vec2 place, float seconds = 1) {
    Ref<Object> shown = copy(effect);
    shown->setPosition(place);
    destroyAfter(shown, seconds);
    return shown;
}
