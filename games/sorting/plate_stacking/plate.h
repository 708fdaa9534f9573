#pragma once
#include "engine/draw/model.h"
#include "games/sorting/plate_stacking/rules.h"

namespace sorting::plate_stacking {

// One plate. All its looks are alike from both sides, since it turns over with every hop.
class PlateStackedItem : public Component {
public:
    PlateStackedItemColor ItemColor = PlateStackedItemColor::Default;
    std::vector<Ref<Model>> Renderers;
    float restHeight = 0;  // on its stack, when it is not lifted

    Color color() const;
    void UpdateColor();
    void ActiveOutline();
    void DeactiveOutline();

    void started() override;
    void pointerDown(const Pointer&) override;
    FIELDS(ItemColor, Renderers)
};

}  // namespace sorting::plate_stacking
