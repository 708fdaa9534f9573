#pragma once
// For tests: a left thumb on the joystick, which stays there while tapOn() uses another finger.
#include "engine/ui/joystick.h"
#include "games/kit/test_play.h"

namespace vision {

class Thumb {
public:
    void push(Vec2 direction) {
        const Bounds2D base = areaOnScreen(findOne<Joystick>()->object());
        const Vec2 place = base.center() + direction * base.size() * 0.48f;
        if (std::exchange(down, true)) input.feed(FingerMoved{finger, place});
        else input.feed(FingerDown{finger, base.center()}, FingerMoved{finger, place});
    }
    void lift() {
        if (std::exchange(down, false)) input.feed(FingerUp{finger, {0, 0}});
    }
    ~Thumb() { input.releaseAll(); }

private:
    static constexpr int finger = 2;
    bool down = false;
};

}  // namespace vision
