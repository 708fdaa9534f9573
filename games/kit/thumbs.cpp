#include "games/kit/thumbs.h"

#include "games/kit/on_screen.h"

void showPush(HintHand& hand, const Joystick& joystick, Vec2 direction) {
    const Vec2 from = areaOnScreen(joystick.object()).center();
    hand.slide(from, from + normalized(direction) * areaOnScreen(joystick.pulledIn()).size() / 2.0f);
}
