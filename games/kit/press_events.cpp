/*
 * Tracks fingers by id, so onUp waits for the last lift; then a still held opposite with onUp
 * listeners repeats its onDown.
 */
#include "games/kit/press_events.h"

void PressEvents::pointerDown(const Pointer& pointer) {
    fingers.push_back(pointer.id);
    if (!pointer.lay || !onUp.empty()) onDown();  // a hop begins with a tap
}

void PressEvents::pointerUp(const Pointer& pointer) {
    std::erase(fingers, pointer.id);
    if (held()) return;
    onUp();
    if (opposite && opposite->held() && !opposite->onUp.empty()) opposite->onDown();
}
