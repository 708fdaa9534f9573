#pragma once
// A button that is held, not clicked: for steering, and for whatever must act before the finger is lifted.
// A finger that slides off still holds it.
//
//     - Left: {use: ui/button-round, HoldButton: {keyDown: Kart.Kart.left, keyUp: Kart.Kart.straight}}
#include "engine/world/component.h"
#include "engine/world/signal.h"

class HoldButton : public Component {
public:
    Signal<> keyDown, keyUp;

    void pointerDown(const Pointer&) override { keyDown(); }
    void pointerUp(const Pointer&) override { keyUp(); }
    FIELDS(keyDown, keyUp)
};
