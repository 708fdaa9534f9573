#pragma once
#include "engine/device/pointer.h"
#include "engine/ui/graphic.h"

// A base in which a finger pulls a knob. The base stands still, or waits for the finger in a larger area.
class Joystick : public Component, public HeldToSteer {
public:
    static constexpr bool onRectangle = true;

    // Comes to where the finger lands in this area, unless that is on it, then goes back. None: the area
    // itself.
    Ref<Object> base;
    Ref<Object> knob;  // a child of the base, tied to its middle
    Vec2 value{0};     // −1..1 on each axis, 1 long at most; 0 when nobody holds it

    bool held() const { return finger.has_value(); }
    const Object& pulledIn() const { return base ? *base : object(); }

    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    void pointerUp(const Pointer& pointer) override;
    void disabled() override { next.reset(), rest(); }
    FIELDS(base, knob)

protected:
    void showKnob();

private:
    void rest();

    std::optional<int> finger;
    std::optional<Pointer> next;  // another one, for when this one lifts
    Vec2 home{0};                 // of a base that came
    bool wasShown = false;
};
FIELDS_IN_SOURCE(Joystick)
