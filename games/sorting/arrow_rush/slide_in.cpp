#include "engine/world/pch.h"

namespace sorting::arrow_rush {

// Glides to its place each time that it is shown.
class ArrowRushSlideIn : public Component {
public:
    float delayTimer = 0;
    float speedFactor = 1;  // more is slower
    Vec3 offsetOut{0};

    void enabled() override {
        timer = -delayTimer;
        blend = speed = 0;
        place();
    }

    void frame() override {
        if (timer >= 0 && !same(shift, Vec3(0))) {
            blend = smoothTowards(blend, 1, speed, speedFactor * lag, frameTime());
            place();
        }
        timer += frameTime();
    }
    FIELDS(delayTimer, speedFactor, offsetOut)

private:
    static constexpr float lag = 0.2f;

    // By the difference, so that its place follows its anchors when the window changes.
    void place() {
        const Vec3 wanted = offsetOut * (1 - blend);
        object().setLocalPosition(object().localPosition() + wanted - shift);
        shift = wanted;
    }

    float timer = 0, blend = 0, speed = 0;
    Vec3 shift{0};
};

}  // namespace sorting::arrow_rush
