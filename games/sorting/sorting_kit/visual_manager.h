#pragma once
#include "engine/draw/material.h"
#include "games/sorting/sorting_kit/manager.h"

namespace sorting {

// The surfaces of a game's colours, in the order of its enumeration.
class VisualManager : public Manager<VisualManager> {
public:
    std::vector<Material> ColorMaterials;

    template <class ItemColor>
    const Material& GetMaterialByItemColor(ItemColor color) const {
        return ColorMaterials.at(size_t(color));
    }

    FIELDS(ColorMaterials)
};

}  // namespace sorting
