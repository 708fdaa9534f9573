#pragma once
#include "engine/ui/graphic.h"

// A base in which a finger pulls a knob.
class Joystick : public Component {
public:
    static constexpr bool onRectangle = true;

    Ref<Object> knob;  // a child of the base, tied to its middle
    Vec2 value{0};     // −1..1 on each axis, 1 long at most; 0 when nobody holds it

    void pointerDown(const Pointer& pointer) override { drag(pointer); }
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer&) override { rest(); }
    void disabled() override { rest(); }
    FIELDS(knob)

private:
    void rest();
    void showKnob();
};
FIELDS_IN_SOURCE(Joystick)
