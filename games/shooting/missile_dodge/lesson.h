#pragma once
#include "games/kit/hint_hand.h"
#include "games/shooting/missile_dodge/plane.h"

namespace shooting::missile_dodge {

// Shows with the hint hand how to steer: out of a missile's way when one is close, else to what lies ahead.
// In a headset the hand can only show a gamepad; there an arrow beside the plane tells which way to push.
class FlyingLesson : public Component {
public:
    Ref<HintHand> hand;
    Ref<E_M_VirtualJoystick> joystick;
    Ref<Object> arrow;

    Vec2 shown{0};  // the way that it shows now

    void frame() override;
    FIELDS(hand, joystick, arrow)

private:
    void point(Vec2 way);
    void showArrow();
    std::optional<Vec2> wayOut() const;
    Vec2 wayOn() const;

    float shownFor = 0, idle = 0;  // seconds
    bool learned = false;
};

}  // namespace shooting::missile_dodge
