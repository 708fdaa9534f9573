#pragma once
// What fades an object together with all below it: groupOf(page).alpha = 0.
#include "engine/ui/graphic.h"

// Added where there is none.
inline OpacityGroup& groupOf(Object& object) {
    Ref<OpacityGroup> group = object.get<OpacityGroup>();
    return group ? *group : object.add<OpacityGroup>();
}
