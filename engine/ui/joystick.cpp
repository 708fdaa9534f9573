#include "engine/ui/joystick.h"

#include "engine/device/pointer.h"
#include "engine/ui/canvas.h"

FIELDS_HERE(Joystick)

void Joystick::drag(const Pointer& pointer) {
    Bounds2D area = object().rectangle()->area();
    value =
        (localPoint(object(), pointer.position) - area.center()) / glm::max(area.size(), Vec2(1e-3f)) * 2.0f;
    if (float length = glm::length(value); length > 1) value /= length;
    showKnob();
}

void Joystick::rest() {
    value = {0, 0};
    showKnob();
}

void Joystick::showKnob() {
    if (knob && knob->rectangle())
        knob->rectangle()->setAnchoredPosition(value * object().rectangle()->size() / 3.0f);
}
