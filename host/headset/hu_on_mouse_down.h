#pragma once
#include "engine/ui/button.h"

// A button that a game for the headset puts into its world: pressing the thing clicks it.
class HUOnMouseDown : public Component {
public:
    Ref<::Button> Button;

    void pointerDown(const Pointer&) override;
    FIELDS(Button)
};
