#pragma once
// The hint hand in a quiz. Told at each question what the answer is, it shows it to a child who hesitates:
// soon at first, and after a longer wait once the child has answered by itself.
//
//     showAnswer(*hand, score(), {*cards[right]});  // or {*card, *box}, to be dragged
#include "games/kit/hint_hand.h"

inline void showAnswer(HintHand& hand, int score, std::vector<HintHand::Spot> way, float thinkingTime = 12) {
    hand.thinkingTime = score > 0 ? thinkingTime : 0;
    hand.trace(std::move(way));
}
