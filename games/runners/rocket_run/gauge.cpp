/*
 * Keeps a level from 0 to 1 that items and purchases fill and that drains frame by frame while
 * active. An idle gauge gathers until it is full and then starts by itself in advance(). A fuel
 * gauge that runs dry signals onEmpty and leaves the rest to its listener; the others empty
 * themselves and go idle.
 */
#include "games/runners/rocket_run/gauge.h"

#include "games/runners/rocket_run/coins.h"

namespace runners::rocket_run {

namespace {
constexpr float lowBelow = 0.4f, fullFrom = 0.99f;
constexpr float framesPerSecond = 60;  // for which `reduce` was measured
}  // namespace

void RR_FillManager::setFill(float to) {
    currentFill = std::clamp(to, 0.0f, 1.0f);
    fillIndicator->amount = currentFill;
}

void RR_FillManager::ReduceFill(float hundredths) { setFill(currentFill - hundredths / 100); }

void RR_FillManager::FillIndic() {
    setFill(currentFill + fill);
    low = low && currentFill <= lowBelow;
    warn();
}

void RR_FillManager::ResetFill() {
    setFill(1);
    // Set directly, so onActive isn't signalled and the offer stays as it is.
    active = true;
    low = false;
    warn();
}

void RR_FillManager::empty() {
    setFill(0);
    low = false;
    setActive(false);
    warn();
}

void RR_FillManager::setActive(bool on) {
    active = on;
    if (offer) offer->setOn(!on);
    onActive(on);
}

void RR_FillManager::advance() {
    if (!active) {
        if (currentFill > fullFrom) setActive(true);
        return;
    }
    // With reduce at 6 this takes 3.6 hundredths a second, so a full gauge lasts about 27.8
    // seconds.
    ReduceFill(reduce / 100 * framesPerSecond * frameTime());
    if (currentFill > 0) {
        low = low || currentFill < lowBelow;
        warn();
    } else if (type == RR_ItemType::FUEL) {
        onEmpty();
    } else {
        empty();
    }
}

void RR_FillManager::warn() {
    // `warned` holds what was last shown, so the alert sounds once as the level gets low, not in
    // each frame.
    if (low == warned) return;
    warned = low;
    setSwaying(*fillAnimator, low);
    if (low) playOnce(alert);
}

void RR_FillManager::ClickOn() {
    if (active || coinPurse().amount() <= boostPrice) return playOnce(noMoney);
    coinPurse().spend(boostPrice);
    playOnce(addMoney);
    setFill(1);
    setActive(true);
}

}  // namespace runners::rocket_run
