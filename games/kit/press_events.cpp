#include "games/kit/press_events.h"

#include "engine/device/leading_finger.h"
#include "engine/device/pointer.h"

void PressEvents::pointerDown(const Pointer& pointer) {
    finger = pointer.id;
    onDown();
}

void PressEvents::pointerUp(const Pointer& pointer) {
    if (finger == pointer.id) finger.reset();
    onUp();
    const bool turns = opposite && opposite->finger && !rests(*opposite->finger);
    if (turns && !opposite->onUp.empty()) opposite->onDown();  // but a hop isn't made twice
}
