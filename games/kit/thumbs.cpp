#include "games/kit/thumbs.h"

#include "engine/device/leading_finger.h"
#include "engine/device/window.h"
#include "games/kit/on_screen.h"

Gesture pushOf(const Joystick& joystick, Vec2 direction) {
    if (joystick.held()) return {};  // by a thumb that steers and may look like one that rests
    Object& base = joystick.base ? *joystick.base : joystick.object();
    const Bounds2D area = areaOnScreen(base);
    return {base, area.center() + direction * area.size() / 2.0f};
}

Gesture swipeAnywhere() { return {screenSize() * Vec2(0.5f, 0.2f), screenSize() * Vec2(0.7f, 0.2f)}; }

float halfHeld() {
    std::optional<float> x;
    if (input.pointer.held) x = input.pointer.position.x;
    for (const Finger& finger : playingFingers()) x = finger.position.x;
    return !x ? 0 : *x < screenSize().x / 2 ? -1 : 1;
}
