#pragma once
// The fields of components that hold an object or component, to find what a scene left out.
#include <array>
#include <functional>

#include "engine/world/fields.h"

struct RefField {
    std::string_view name;
    bool empty;
};
std::vector<RefField> refsOf(const Component& component);

// Tells where an empty Ref has just been used, and which fields there are empty.
std::string emptyRefStory();

// Shows all components of a scene as its file makes them, without opening it.
void inspectScene(const std::string& file, const std::function<void(const Component&)>& look);

namespace refs {
extern std::array<void*, 6> emptyUse;  // the last one: where in the code, and from where that was called
}
