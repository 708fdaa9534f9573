#include "games/kit/press_events.h"

void PressEvents::pointerDown(const Pointer&) { onDown(); }
void PressEvents::pointerUp(const Pointer&) { onUp(); }
