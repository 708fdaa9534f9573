#include "games/kit/thumbs.h"

#include "engine/device/leading_finger.h"
#include "engine/device/window.h"
#include "games/kit/on_screen.h"

float halfHeld() {
    std::optional<float> x;
    if (input.pointer.held) x = input.pointer.position.x;
    for (const Finger& finger : playingFingers()) x = finger.position.x;
    return !x ? 0 : *x < screenSize().x / 2 ? -1 : 1;
}
