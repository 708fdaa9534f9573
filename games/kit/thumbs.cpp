#include "games/kit/thumbs.h"

#include "engine/device/input.h"
#include "engine/device/window.h"

float halfHeld() {
    const std::vector<Finger> held = input.held();
    return held.empty() ? 0 : held.back().position.x < screenSize().x / 2 ? -1 : 1;
}
