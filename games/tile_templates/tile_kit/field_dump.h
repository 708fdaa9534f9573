#pragma once
#include "engine/world/component.h"

namespace tile_templates {

// For a look into a component: a line for each of its fields, and below the name of an object that it refers
// to those of that object's components, while maxDepth allows.
std::string GetFields(const Component& component, int maxDepth = 1, const std::string& space = {});

}  // namespace tile_templates
