#pragma once
// Tells what was touched by a word in its name, which also holds for numbered objects and copies.
//
//     if (nameHas(overlap.other, "Coin")) collect(overlap.other);
#include <string_view>

#include "engine/world/object.h"

inline bool nameHas(const Object& object, std::string_view word) {
    return object.name.find(word) != std::string::npos;
}
