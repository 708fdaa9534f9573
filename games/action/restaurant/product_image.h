#pragma once
// What may be ordered, as it is shown to the child.
#include <vector>

#include "engine/world/object.h"

namespace action::restaurant {

// A stack as it has to lie on the plate, with its layers apart so that each can be told. The ingredients are
// counted from 1, the lowest first.
Ref<Object> makeProductImage(const std::vector<Ref<Object>>& ingredients, const std::vector<int>& layers,
                             const Ref<Object>& place, Vec2 room);

}  // namespace action::restaurant
