#pragma once
// Components of which a scene has one, reached through a class-wide Ref:
//
//     static inline Ref<Game> instance;
//     void created() override { claim(instance, *this, Newcomer::leaves); }
//
// The Ref reads as empty once its component is gone; a dying older one never clears a newer one.
#include "engine/world/world.h"

enum class Newcomer {
    takesOver,     // the last one created counts, the older one stays as it is
    leaves,        // the first living one counts, the newcomer's object goes
    removesOlder,  // the newcomer counts, the older one's object goes
};

// Whether the newcomer holds the place now.
template <class T>
bool claim(Ref<T>& place, T& newcomer, Newcomer rule) {
    if (place && place != newcomer) {
        if (rule == Newcomer::leaves) {
            destroy(Ref<Object>(newcomer.object()));
            return false;
        }
        if (rule == Newcomer::removesOlder) destroy(Ref<Object>(place->object()));
    }
    place = newcomer;
    return true;
}

// Found at the first reading, even before its own created().
template <class T>
Ref<T> findSingle(Ref<T>& place) {
    if (!place) place = findOne<T>(true);
    return place;
}
