#pragma once
#include <deque>

#include "engine/media/sound.h"
#include "engine/ui/joystick.h"
#include "engine/world/timers.h"

namespace vision::joystick_snake {

class HuIManager;

// The head. It moves in steps, and its segments lie where it has been.
class HuIPlayer : public Component {
public:
    Ref<HuIManager> Manager;
    Ref<Joystick> VirtualJoystick;
    Ref<Object> Body;  // the template of a segment
    Sound ClipEat, ClipCrash, ClipSpeedUp;
    std::vector<Ref<Object>> InsectBody;  // the oldest first, which is the tail

    void setOff();
    void AddBody();
    void TrySpeedUp();

    void frame() override;
    void overlapEnter(const Overlap& overlap) override;
    FIELDS(Manager, VirtualJoystick, Body, ClipEat, ClipCrash, ClipSpeedUp, TrySpeedUp)

private:
    struct Pose {
        Vec2 place;
        Quat turn;
    };
    void stepEvery(float seconds);
    void step();
    void crash();

    std::deque<Pose> trail;  // the latest first
    Timer steps;
};

}  // namespace vision::joystick_snake
