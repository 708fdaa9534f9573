/*
 * Shows the purse's sum as a running number and starts or stops the swaying of things to take.
 */
#include "games/runners/rocket_run/coins.h"

#include "engine/ui/parts/motions.h"

namespace runners::rocket_run {

namespace {
constexpr float countTime = 0.3f;
}

void CoinText::lateFrame() {
    const int now = coinPurse().amount();
    if (now != goal) {
        // A change in mid-count goes on from the number shown. From 800 to 900 it reads 850 after
        // 0.15 seconds.
        before = shown;
        goal = now;
        elapsed = 0;
    }
    elapsed += frameTimeReal();
    const float part = std::min(elapsed / countTime, 1.0f);
    shown = before + int(std::floor(float(goal - before) * part));
    get<Text>()->text = toText(shown);
}

void setSwaying(Object& object, bool on) {
    object.get<Sway>()->setOn(on);
    if (on) return;
    object.setLocalScale(1);
    object.setLocalAngles(Vec3(0));
}

}  // namespace runners::rocket_run
