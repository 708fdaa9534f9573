#pragma once
#include "engine/base/clock.h"
#include "engine/world/signal.h"

namespace sorting::goods_triple {
// Hands the frame to the game's plain objects. Its clock runs on while the app is in the background.
class GoodsTripleTimer {
public:
    Signal<> TICK, POST_TICK, FIXED_TICK;
    Signal<> ONE_SECOND_TICK;  // once, however many seconds a frame took
    double Time = 0, DeltaTime = 0, UnscaladeTime = 0;

    static double GetTime() { return steadySeconds(); }
    float TimeScale() const { return _scaleTime; }
    void SetTimeScale(float scale) { _scaleTime = std::max(scale, 0.0f); }

    void frame() {
        const double now = GetTime(), before = std::exchange(_lastTime, now);
        DeltaTime = (now - before) * _scaleTime;
        Time += DeltaTime;
        UnscaladeTime += now - before;
        TICK();
        if (std::floor(before) < std::floor(now)) ONE_SECOND_TICK();
    }

private:
    double _lastTime = GetTime();
    float _scaleTime = 1;
};
}  // namespace sorting::goods_triple
