#pragma once
#include "engine/ui/graphic.h"
#include "engine/world/signal.h"

// What a player can press or set: a button, a toggle, a slider.
class Control : public Component {
public:
    static constexpr bool onRectangle = true;

    bool usable = true;
    bool canUse() const;                          // so do the opacity groups above it say
    bool held() const { return held_; }           // down now
    bool sunk() const { return held_ && under; }  // and the pointer is still on it

    // While it is the selected control; see pointer_events.h.
    virtual void selected() {}
    virtual void deselected() {}

    void pointerDown(const Pointer&) override { held_ = canUse(); }
    void pointerUp(const Pointer&) override { held_ = false; }
    void pointerEnter(const Pointer&) override { under = true; }
    void pointerExit(const Pointer&) override { under = false; }
    void disabled() override { held_ = under = false; }

    FIELDS(usable)

private:
    bool held_ = false, under = false;
};
FIELDS_IN_SOURCE(Control)

class Button : public Control {
public:
    Signal<> onClick;
    void press() { onClick(); }  // by code: runs all that a tap would run

    void pointerClick(const Pointer&) override;
    FIELDS_OF(Control, onClick, press)
};
FIELDS_IN_SOURCE(Button)
