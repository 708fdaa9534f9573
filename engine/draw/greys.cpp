/*
 * Finds whether a component is drawn in greys: the nearest InGreys or TrueColors, on its own
 * object or above, decides.
 */
#include "engine/draw/greys.h"

#include "engine/world/object.h"

FIELDS_HERE(InGreys)

bool isInGreys(const Component& visible) {
    if (!eyesKeptApart()) return false;
    for (const Object* at = &visible.object(); at; at = at->parent().get())
        for (const Component* part : at->components()) {
            if (part->classInfo().role == TrueColors::role) return false;
            if (part->classInfo().role == InGreys::role) return true;
        }
    return false;
}
