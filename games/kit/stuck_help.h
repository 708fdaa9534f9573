#pragma once
// For games of many small tasks: whoever has solved the first knows how to play, so the hand shows the next
// ones only to a child that is stuck.
#include "games/kit/hint_hand.h"

constexpr float stuckAfter = 15;  // seconds without a success

inline void helpIfStuck(HintHand& hand, std::vector<HintHand::Spot> way) {
    hand.waitFirst = std::max(hand.waitFirst, stuckAfter);
    hand.trace(std::move(way));
}
