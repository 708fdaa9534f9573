#pragma once
#include "engine/ui/layout.h"

// Lets pages of the kit keep their measures on a canvas that has others: 1920 × 1080 fit in, or 1080 × 1920
// while the canvas stands upright.
class KitSheet : public Component, public Arranger {
public:
    static constexpr bool onRectangle = true;

    void enabled() override;
    void spread() override;
    FIELDS()
};
