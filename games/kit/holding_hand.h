#pragma once
// The hint hand where holding climbs and letting go sinks: told in each frame what to do, it does the same.
//
//     showHolding(*hand, hand->pressedFor() > 0 ? !tooHigh : tooLow);
#include "games/kit/hint_hand.h"

inline void showHolding(HintHand& hand, bool hold) {
    constexpr float holdsOn = 100;  // seconds: until it is told to let go
    const bool holds = hand.pressedFor() > 0;
    if (hold && !holds) {
        hand.pressTime = hand.restTime = holdsOn;
        hand.tap(*hand.way.at(0));
    } else if (!hold && holds) {
        hand.pressTime = 0;
    } else if (!hand.object().on()) {
        hand.object().setOn(true);
    }
}
