#pragma once
// For tests: a left thumb on the joystick, which stays there while tapOn() uses another finger.
#include "engine/ui/joystick.h"
#include "games/kit/test_play.h"

class Thumb {
public:
    void push(Vec2 direction) {
        const Joystick& joystick = *findOne<Joystick>();
        if (!std::exchange(down, true)) {
            from = areaOnScreen(joystick.object()).center();
            input.feed(FingerDown{finger, from});
        }
        input.feed(FingerMoved{finger, from + direction * areaOnScreen(joystick.pulledIn()).size() * 0.48f});
    }
    void lift() {
        if (std::exchange(down, false)) input.feed(FingerUp{finger, {0, 0}});
    }
    ~Thumb() { input.releaseAll(); }

private:
    static constexpr int finger = 2;
    bool down = false;
    Vec2 from{0};
};
