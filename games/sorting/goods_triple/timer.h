#pragma once
#include "engine/base/clock.h"
#include "engine/world/signal.h"

namespace sorting::goods_triple {
// Hands the frame to the game's plain objects. Its clock runs on while the app is in the background.
class GoodsTripleTimer {
public:
    Signal<> TICK, POST_TICK, FIXED_TICK;
    Signal<> ONE_SECOND_TICK;  // once, however many seconds a frame took

    static double GetTime() { return steadySeconds(); }

    void frame() {
        const double now = GetTime(), before = std::exchange(_lastTime, now);
        TICK();
        if (std::floor(before) < std::floor(now)) ONE_SECOND_TICK();
    }

private:
    double _lastTime = GetTime();
};
}  // namespace sorting::goods_triple
