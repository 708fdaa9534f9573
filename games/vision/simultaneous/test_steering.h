#pragma once
// For tests of the games that ask steering(): a finger that stays on the screen and drags to either side.
#include "engine/device/input.h"
#include "engine/world/test_world.h"

namespace vision {

class SteeringFinger {
public:
    ~SteeringFinger() { input.releaseAll(); }

    // One frame in the sense of `way`; it rests when that is within `nearEnough`.
    void steer(float way, float nearEnough = 0) {
        if (!std::exchange(down, true)) input.feed(FingerDown{1, place});
        else if (std::abs(way) > nearEnough) input.feed(FingerMoved{1, place += Vec2(glm::sign(way), 0)});
        runFrame(1.0 / 60, false);
    }
    void lift() {
        if (std::exchange(down, false)) input.feed(FingerUp{1, place});
        runFrame(1.0 / 60, false);
    }

private:
    Vec2 place{960, 200};
    bool down = false;
};

}  // namespace vision
