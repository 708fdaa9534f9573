#include "engine/ui/joystick.h"

#include "engine/ui/canvas.h"

FIELDS_HERE(Joystick)

void Joystick::pointerDown(const Pointer& pointer) {
    if (held()) {
        next = pointer;
        return;
    }
    finger = pointer.id;
    if (base) {
        home = base->rectangle()->anchoredPosition();
        wasShown = base->on();
        base->setOn(true);
        if (!wasShown || !base->rectangle()->area().contains(localPoint(*base, pointer.position)))
            base->setPosition(worldPoint(object(), pointer.position));
    }
    drag(pointer);
}

void Joystick::drag(const Pointer& pointer) {
    if (next && next->id == pointer.id) next = pointer;
    if (finger != pointer.id) return;
    const Bounds2D area = pulledIn().rectangle()->area();
    value = (localPoint(pulledIn(), pointer.position) - area.center()) / glm::max(area.size(), Vec2(1e-3f)) *
            2.0f;
    if (float length = glm::length(value); length > 1) value /= length;
    showKnob();
}

void Joystick::pointerUp(const Pointer& pointer) {
    if (next && next->id == pointer.id) next.reset();
    if (finger != pointer.id) return;
    rest();
    if (next) pointerDown(Pointer(*std::exchange(next, {})));
}

void Joystick::rest() {
    if (held() && base) {
        base->rectangle()->setAnchoredPosition(home);
        base->setOn(wasShown);
    }
    finger.reset();
    value = {0, 0};
    showKnob();
}

void Joystick::showKnob() {
    if (knob && knob->rectangle())
        knob->rectangle()->setAnchoredPosition(value * pulledIn().rectangle()->size() / 3.0f);
}
