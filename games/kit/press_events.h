#pragma once
// For a button or touch area that acts as soon as the finger lands, or for as long as it stays:
//
//     Duck: {use: ui/button-second, PressEvents: {onDown: Hare.duck, onUp: Hare.rise}}
//
// Of two that steer, each names the other as its `opposite`: a thumb may come down there before this one
// lifts.
#include "engine/world/component.h"
#include "engine/world/signal.h"

class PressEvents : public Component {
public:
    Signal<> onDown, onUp;  // each press has its release, wherever the finger is by then
    Ref<PressEvents> opposite;

    void pointerDown(const Pointer&) override;
    void pointerUp(const Pointer&) override;
    FIELDS(onDown, onUp, opposite)

private:
    std::optional<int> finger;
};
