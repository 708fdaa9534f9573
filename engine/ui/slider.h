#pragma once
#include "engine/ui/button.h"

// A part of its frame, from one end: 0..1.
class ProgressBar : public Component {
public:
    static constexpr bool onRectangle = true;

    float value = 0;
    bool upright = false;
    Ref<Object> bar;  // lies in the frame that it fills
    void set(float to) { value = to; }

    void created() override { lateFrame(); }
    void lateFrame() override;
    FIELDS(value, upright, bar, set)
};
FIELDS_IN_SOURCE(ProgressBar)

class Slider : public Control {
public:
    float value = 0;  // to read; set() changes it and tells
    float from = 0, to = 1;
    bool whole = false;  // only whole numbers
    bool upright = false;
    Ref<Object> bar, knob;  // in frames that span the way of the knob
    Signal<float> onChange;

    void set(float to);  // tells when that changes something
    void setSilently(float to);

    void created() override;
    void lateFrame() override;
    void pointerDown(const Pointer& pointer) override;
    void drag(const Pointer& pointer) override;
    FIELDS_OF(Control, value, from, to, whole, upright, bar, knob, onChange, set)

private:
    float fitted(float number) const;
    void follow(const Pointer& pointer);
};
FIELDS_IN_SOURCE(Slider)
