#include "games/kit/hours.h"

#include "engine/world/tween.h"

void Hours::show(int hour) {
    if (lights.empty() || hour == shown) return;
    shown = hour;
    const Color light = lights[size_t(hour) % lights.size()];
    if (Ref<Image> place = get<Image>()) change(*place, place->color, light, time).alone();
    for (auto& sprite : sprites) change(*sprite, sprite->color, light, time).alone();
}
