#include "games/kit/thumbs.h"

#include "engine/device/input.h"
#include "engine/device/window.h"
#include "games/kit/on_screen.h"

void showPush(HintHand& hand, const Joystick& joystick, Vec2 direction) {
    const Vec2 from = areaOnScreen(joystick.object()).center();
    hand.slide(from, from + normalized(direction) * areaOnScreen(joystick.pulledIn()).size() / 2.0f);
}

float halfHeld() {
    std::optional<float> x;
    if (input.pointer.held) x = input.pointer.position.x;
    for (const Finger& finger : input.fingers)
        if (finger.phase < Finger::ended) x = finger.position.x;
    return !x ? 0 : *x < screenSize().x / 2 ? -1 : 1;
}
