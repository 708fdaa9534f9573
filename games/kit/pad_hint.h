#pragma once
// In a headset: shows beside the game what steers it, the gamepad's cross or its stick (ui/pad-hint),
// whenever the game's hand is due.
#include "engine/world/component.h"

class PadHint : public Component {
public:
    Ref<Object> look;

    void frame() override;
    FIELDS(look)
};
