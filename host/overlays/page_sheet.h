#pragma once
#include "engine/ui/layout.h"

// Lets the ready-made pages keep their measures on a canvas that has others: 1920 × 1080 fit in, or 1080 ×
// 1920 while the canvas stands upright.
class PageSheet : public Component, public Arranger {
public:
    static constexpr bool onRectangle = true;

    void enabled() override;
    void spread() override;
    FIELDS()
};
