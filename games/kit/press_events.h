#pragma once
// For a button or touch area that acts as soon as the finger lands, or for as long as it stays:
//
//     Duck: {use: ui/button-second, PressEvents: {onDown: Hare.duck, onUp: Hare.rise}}
//
// Or ask it in each frame: if (leftButton->held()) …
// Of two that steer, each names the other as its `opposite`: a thumb may come down there before this one
// lifts.
#include "engine/device/pointer.h"
#include "engine/world/component.h"
#include "engine/world/signal.h"

class PressEvents : public Component, public HeldToSteer {
public:
    Signal<> onDown, onUp;  // the last finger has lifted, wherever it is by then
    Ref<PressEvents> opposite;

    bool held() const { return !fingers.empty(); }

    void pointerDown(const Pointer&) override;
    void pointerUp(const Pointer&) override;
    FIELDS(onDown, onUp, opposite)

private:
    std::vector<int> fingers;
};
