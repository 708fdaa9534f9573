#pragma once
// For games that are steered by a finger anywhere, or by two thumbs: `ui/joystick` for the left one, or
// `ui/joystick-anywhere`, whose base comes to the finger; `ui/thumb-button` for the right one.
#include "engine/ui/joystick.h"

// For halves of the screen that steer while they are held: -1 left, 1 right, 0 neither. Of two thumbs the
// later one counts, and the other again once that lifts.
float halfHeld();

// Turns a thing so that its top points this way.
inline void pointUpAlong(Object& thing, Vec2 direction) {
    thing.setAngles({0, 0, signedAngle({0, 1}, direction)});
}
